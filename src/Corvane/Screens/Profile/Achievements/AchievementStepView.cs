using System.Globalization;
using Corvane.Localisation;
using Corvane.Meta.Achievements;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>A step as a bar: green when it is reached, filling while it is the next one.</summary>
public sealed class AchievementStepView : Component
{
    public Bindable<bool> IsReached { get; } = new();

    public Bindable<float> Share { get; } = new();

    public Bindable<string> Numbers { get; } = new("");

    public Bindable<Colour> NumbersColour { get; } = new(Colour.White);

    /// <param name="step">Which one.</param>
    /// <param name="done">How much of it is done.</param>
    /// <param name="isNext">The player is on the way to it.</param>
    /// <param name="hasNumbers">There is room for numbers.</param>
    public void Show(Achievement step, int done, bool isNext, bool hasNumbers)
    {
        string target = step.Target.ToString("n0", CultureInfo.CurrentCulture);
        IsReached.Value = step.IsComplete;
        Share.Value = step.IsComplete ? 1 : Math.Clamp((float)done / step.Target, 0, 1);
        Numbers.Value = !hasNumbers ? "" : isNext && !step.IsComplete ? StringTable.GetString(Strings.LABEL_X_OF_Y, Math.Min(done, step.Target).ToString("n0", CultureInfo.CurrentCulture), target) : target;
        NumbersColour.Value = isNext || step.IsComplete ? Colour.White : Colour.Parse("#A9C8CF");
    }
}
