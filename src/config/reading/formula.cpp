/*
 * Evaluates an arithmetic text in one pass from left to right, without building a tree. Each level
 * of precedence is a method that calls the next tighter one: sums consist of products, products of
 * values, and a value may be a bracket that holds a sum again. They share the unread rest of the
 * text, which shrinks as they go, and a flag that, once cleared, makes the whole result none.
 */
#include "config/reading/formula.h"

#include "core/fixed_texts.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <numbers>

namespace pelagor {
namespace {

// Just one of the two pointers is set, which tells named() how many arguments to read.
struct Function {
    std::string_view name;
    double (*one)(double);
    double (*two)(double, double);
};
constexpr Function functions[] = {
    {"abs", std::fabs, nullptr}, {"ceil", std::ceil, nullptr}, {"floor", std::floor, nullptr},
    {"round", std::round, nullptr}, {"sqrt", std::sqrt, nullptr},
    {"min", nullptr, std::fmin}, {"max", nullptr, std::fmax}};

class Reader {
public:
    Reader(std::string_view text, double x) : text_(text), x_(x) {}

    std::optional<double> all() {
        double result = sum();
        // Anything left over fails the whole text: "2 3" gives none, although sum() has read the
        // 2.
        return good_ && next() == '\0' ? std::optional(result) : std::nullopt;
    }

private:
    double sum() {
        double result = product();
        // Working from the left makes "10 - 4 - 3" equal 3, not 9.
        while (good_ && (next() == '+' || next() == '-')) {
            bool adds = take() == '+';
            double more = product();
            result += adds ? more : -more;
        }
        return result;
    }

    double product() {
        double result = value();
        while (good_ && (next() == '*' || next() == '/')) {
            bool multiplies = take() == '*';
            double by = value();
            result = multiplies ? result * by : result / by;
        }
        return result;
    }

    double value() {
        constexpr int deepest = 50;  // values within each other
        // Brackets, arguments and minus signs all lead back here, so this bounds the recursion:
        // the 51st level fails. Values side by side don't add up, since the depth is lowered after
        // each.
        if (++depth_ > deepest) return fail();
        double result = signedValue();
        --depth_;
        return result;
    }

    double signedValue() {
        if (next() == '(') return inBrackets();
        if (std::isalpha(next())) return named();
        if (next() != '-') return number();
        take();
        return -value();
    }

    double inBrackets() {
        expect('(');
        double result = sum();
        expect(')');
        return result;
    }

    double number() {
        double result = 0;
        // from_chars doesn't skip spaces itself; next() has already removed them in signedValue().
        auto [end, error] = std::from_chars(text_.data(), text_.data() + text_.size(), result);
        if (error != std::errc()) return fail();
        text_.remove_prefix(std::size_t(end - text_.data()));
        return result;
    }

    double named() {
        auto name = takeName();
        if (name == FormulaVariable) return x_;
        if (name == "pi") return std::numbers::pi;

        auto function = std::ranges::find(functions, name, &Function::name);
        if (function == std::end(functions)) return fail();
        return function->one ? function->one(inBrackets()) : ofTwo(function->two);
    }

    double ofTwo(double (*function)(double, double)) {
        expect('(');
        // Read in separate statements, because the order in which a call evaluates its arguments
        // isn't fixed.
        double first = sum();
        expect(',');
        double second = sum();
        expect(')');
        return function(first, second);
    }

    std::string_view takeName() {
        auto end = std::ranges::find_if_not(text_, [](unsigned char c) { return std::isalpha(c); });
        std::string_view name(text_.begin(), end);
        text_.remove_prefix(name.size());
        return name;
    }

    unsigned char next() {
        while (text_.starts_with(' ')) text_.remove_prefix(1);
        return text_.empty() ? 0 : static_cast<unsigned char>(text_.front());
    }

    unsigned char take() {
        unsigned char c = next();
        if (c) text_.remove_prefix(1);
        return c;
    }

    void expect(char c) {
        if (take() != c) fail();
    }

    double fail() {
        good_ = false;
        return 0;
    }

    std::string_view text_;
    double x_;
    int depth_ = 0;
    bool good_ = true;
};

}  // namespace

std::optional<double> Calculate(std::string_view formula, double x) { return Reader(formula, x).all(); }

}  // namespace pelagor
