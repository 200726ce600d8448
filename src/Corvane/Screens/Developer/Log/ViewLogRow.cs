using System.Globalization;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>A text of the log in the list for developers.</summary>
public sealed class ViewLogRow : ViewBase<LogRow>
{
    private LogRow m_row = null!;

    public Bindable<string> Time { get; } = new("");

    public Bindable<string> Message { get; } = new("");

    public Bindable<string> Count { get; } = new("");

    public Bindable<Colour> TextColour { get; } = new();

    public Bindable<float> LetterSize { get; } = new();

    public void Action_Choose() => m_row.Choose();

    protected override void OnSetup(LogRow parameters)
    {
        m_row = parameters;
        Time.Value = parameters.Last.Time.ToString("HH:mm:ss", CultureInfo.InvariantCulture);
        Message.Value = parameters.Last.Message.Split('\n', 2)[0];
        Count.Value = parameters.Count > 1 ? string.Create(CultureInfo.InvariantCulture, $"× {parameters.Count}") : "";
        (TextColour.Value, LetterSize.Value) = (parameters.Colour, parameters.LetterSize);
    }
}
