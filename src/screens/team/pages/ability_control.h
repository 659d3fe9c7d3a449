// A hero's strengths as a shape with a corner for each. What grows without end stands on a logarithmic scale.
#pragma once
#include "engine/objects/component.h"

#include <vector>

namespace pelagor {

class MonoUI_AbilityControl : public Component {
public:
    struct DataUI_AbilityMaxType {
        enum { Logarithmic, Plain };
        int ValueType = Logarithmic;
        float MaxValue = 0;  // reaches the corner; a plain value does at 1
        static const Fields fields;
    };
    float MaxRadius = 0, PowValue = 1, LineWidth = 0;
    std::vector<DataUI_AbilityMaxType> AbilityMaxTypes;  // one a corner
    static const Fields fields;

    void SetData(const std::vector<float>& values);

private:
    float radius(float value, const DataUI_AbilityMaxType& scale) const;
};

}  // namespace pelagor
