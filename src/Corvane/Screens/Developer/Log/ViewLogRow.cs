using System.Globalization;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>A line of the log in the list for developers.</summary>
public sealed class ViewLogRow : ViewBase<LogRow>
{
    private LogRow m_row = null!;

    public Bindable<string> Time { get; } = new("");

    public Bindable<string> Message { get; } = new("");

    public Bindable<string> Count { get; } = new("");

    public Bindable<Colour> TextColour { get; } = new();

    public Bindable<float> LetterSize { get; } = new();

    /// <summary>How many lines the text may take.</summary>
    public Bindable<int> Lines { get; } = new(1);

    /// <summary>Every other row is darker, so that the eye stays in its own.</summary>
    public Bindable<bool> IsDarker { get; } = new();

    public Bindable<bool> IsChosen { get; } = new();

    public void Action_Choose() => m_row.Choose();

    protected override void OnSetup(LogRow parameters)
    {
        m_row = parameters;
        Time.Value = parameters.Line.Time.ToString("HH:mm:ss", CultureInfo.InvariantCulture);
        Message.Value = LogSelection.WrapsWords ? parameters.Line.Message : parameters.Line.Message.Split('\n', 2)[0];
        Lines.Value = LogSelection.WrapsWords ? LogSelection.WrappedLines : 1;
        Count.Value = parameters.NumberOfTimesLogged > 0 ? string.Create(CultureInfo.InvariantCulture, $"Ignored\n{parameters.NumberOfTimesLogged}") : "";
        (TextColour.Value, LetterSize.Value) = (parameters.Colour, parameters.LetterSize);
        (IsDarker.Value, IsChosen.Value) = (parameters.Place % 2 == 1, parameters.IsChosen);
    }
}
