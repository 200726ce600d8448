using System.Collections;
using System.Globalization;
using Corvane.Localisation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Ui.Binding;

/// <summary>
/// What the simple nodes calculate, by their names in scene files. The inputs are called Input, or First and Second, and have the types of the function's
/// parameters; the result is Output.
/// </summary>
internal static class NodeFunctions
{
    public static readonly IReadOnlyDictionary<string, Delegate> All = new Dictionary<string, Delegate>
    {
        ["Equality"] = (object? first, object? second) => Equals(first, second),
        ["EnumIntEquality"] = (int first, int second) => first == second,
        ["IsNull"] = (object? input) => input is null,
        ["IsStringNullOrEmpty"] = (string? input) => string.IsNullOrEmpty(input),
        ["LogicalAnd"] = (bool first, bool second) => first && second,
        ["LogicalOr"] = (bool first, bool second) => first || second,
        ["LogicalNot"] = (bool input) => !input,
        ["LogicalGreaterThan"] = (object? first, object? second) => first is not null && Comparer.Default.Compare(first, second) > 0,
        ["LogicalGreaterOrEqual"] = (object? first, object? second) => first is not null && Comparer.Default.Compare(first, second) >= 0,
        ["LogicalLessThan"] = (object? first, object? second) => first is not null && Comparer.Default.Compare(first, second) < 0,

        ["MathAbs"] = (int input) => input == int.MinValue ? input : Math.Abs(input),
        ["MathAdd"] = (int first, int second) => first + second,
        ["MathAddFloat"] = (float first, float second) => first + second,
        ["MathAddLong"] = (long first, long second) => first + second,
        ["MathSubtract"] = (int first, int second) => first - second,
        ["MathSubtractFloat"] = (float first, float second) => first - second,
        ["MathSubtractLong"] = (long first, long second) => first - second,
        ["MathMultiply"] = (int first, int second) => first * second,
        ["MathMultiplyFloat"] = (float first, float second) => first * second,
        ["MathDivide"] = (int numerator, int denominator) => (float)numerator / denominator,
        ["MathDivideLong"] = (long numerator, long denominator) => denominator == 0 ? 0 : (float)numerator / denominator,
        ["MathFloor"] = (float input) => (int)MathF.Floor(input),
        ["MathMax"] = (float first, float second) => first > second ? first : second,
        ["MathMaxInt"] = (int first, int second) => Math.Max(first, second),
        ["MathMin"] = (float first, float second) => first < second ? first : second,
        ["ListLength"] = (IList? list) => list?.Count ?? 0,
        ["VectorDistance"] = (Vector2 first, Vector2 second) => Vector2.Distance(first, second),
        ["TraversalTime"] = (float distance, float unitsPerSecond) => TimeSpan.FromMilliseconds(Math.Round(distance / unitsPerSecond * 1000.0)),

        ["IntToSingle"] = (int input) => (float)input,
        ["SingleToInt"] = (float input) => (int)input,
        ["EnumToInt"] = (int input) => input,
        ["IntToTimeSpan"] = (int seconds) => TimeSpan.FromSeconds(seconds),
        ["TimeSpanToDays"] = (TimeSpan input) => (int)(input.TotalDays + 0.5),
        ["TimeSpanToSeconds"] = (TimeSpan input) => (int)(input.TotalSeconds + 0.5),
        ["TimeStampToDateTime"] = (ulong milliseconds) => TimeUtils.FromUnixTime(milliseconds),
        ["AddToDateTime"] = (TimeSpan added, DateTime time) => time + added,
        ["DateOffset"] = (DateTime time, TimeSpan offset) => time + offset,

        ["IntToString"] = (int input) => input.ToString(CultureInfo.CurrentCulture),
        ["EnumToString"] = (string input) => input,
        ["MemoryFormatter"] = (int bytes) => QXDebug.FormatMemorySize((uint)bytes),
        ["NumberOrdinalFormatter"] = (int input) => input.ToString(CultureInfo.CurrentCulture),
        ["LanguageFormatter"] = (Languages language) => StringTable.Instance.OrNull()?.GetLanguageDefintion(language)?.LocalisedName ?? "",
        ["LocalisedDuration"] = (TimeSpan input) => TimeFormatting.LocaliseDuration(input),
    };
}
