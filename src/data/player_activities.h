// What the player did in each activity. It stands in the activities themselves.
#pragma once
#include "config/world/activities.h"
#include "core/code_text.h"
#include "data/player_data_manager.h"
#include "net/questions.h"

namespace pelagor {

class PlayerActivityManager : public PlayerDataManagerBase {
public:
    explicit PlayerActivityManager(const ActivityTable& activities) : activities_(activities) {}

    std::shared_ptr<Data_Activity> GetActivity(int code) const { return activities_.GetActivity(code); }
    auto GetActivityList() const { return activities_.GetActivityList(); }

    void SetEntryCount(int code, int entries) const {  // -1: as it was
        auto activity = entries == -1 ? nullptr : GetActivity(code);
        if (activity) activity->Record_EntryCount = entries;
    }
    void SetRewardPointStatus(int code, int points, int status) const {
        if (auto activity = GetActivity(code)) activity->SetRewardPointStatus(points, status);
    }

    void ApplyActivityStages(const std::vector<PlayerActivityStagesVo>& list) const {
        each(list, &PlayerActivityStagesVo::Code, [](Data_Activity& activity, auto& record) {
            activity.ApplyWorldMap(record.atlases, record.stages, record.line_receive);
        });
    }

    // Marks what the player did, once everything has loaded: the tables may have been read anew meanwhile.
    void Build() const {
        each(progress_.Activities, &PlayerActivityStatusVo::Code,
             [](Data_Activity& activity, auto& status) { activity.SetRecord(status); });

        forgetPointRewards();
        each(progress_.PointRewards, &StepMinePointRewardReceiveStatusVo::Activity_code,
             [](Data_Activity& activity, auto& reward) { activity.SetRewardPointStatus(reward.Point, reward.Status); });

        ApplyActivityStages(progress_.Stages);
    }

private:
    void Request() override {
        auto answer = Answer(bind(this, &PlayerActivityManager::onActivityInitData));
        SendRequest(ask::GetAllActivityInitData(), std::move(answer));
    }
    void Clear() override {}  // the data center reads the tables anew for another player

    bool onActivityInitData(const Reply& reply) {
        auto progress = ask::GetAllActivityInitData.AnswerIn(reply);
        progress_ = progress.value_or(ActivityProgress());
        return progress.has_value();
    }

    // Point rewards begin anew each week, and the servers only tell of those that were taken.
    void forgetPointRewards() const {
        for (auto& activity : GetActivityList())
            for (auto& [points, reward] : activity->StepMineRewardPoints)
                reward.Record_Status = Data_StepMineRewardPoint().Record_Status;
    }

    template <class Record, class F>
    void each(const std::vector<Record>& list, std::string Record::*code, F apply) const {
        for (auto& record : list)
            if (auto activity = GetActivity(CodeDataToInt(record.*code))) apply(*activity, record);
    }

    const ActivityTable& activities_;
    ActivityProgress progress_;
};

}  // namespace pelagor
