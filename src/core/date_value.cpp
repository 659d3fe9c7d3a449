#include "core/date_value.h"

#include "base/json.h"
#include "core/fixed_texts.h"
#include "core/global_state.h"

namespace pelagor {

float ServerDateTimeValue::LocalShiftTime() const { return PGGlobal.GetClientShiftTimeOnServer(Ticks(), 0); }

std::string ServerDateTimeValue::Text() const { return value_ ? value_->text(LongDateFormat) : ""; }

void ServerDateTimeValue::Parse(std::string_view text) {
    bool isShort = text.size() == ShortDateFormat.size();
    auto value = DateTime::parse(text, isShort ? ShortDateFormat : LongDateFormat);
    if (value) Set(*value);
    else tellMisfit(text);
}

const Fields JsonDateTime::fields{FIELDS(JsonDateTime, value)};

void TimeWindow::SetDateTime(std::string_view date, std::string_view time) {
    HasDate = !date.empty();
    HasTime = !time.empty();

    auto text = HasDate ? std::string(date) : PGGlobal.CurrentServerTime().text(DayFormat);
    Parse(text.append(" ").append(HasTime ? time : DefaultTime));
}

}  // namespace pelagor
