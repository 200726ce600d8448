using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>A text that the game has logged, however often.</summary>
/// <param name="last">The line that came last.</param>
/// <param name="count">How often it came.</param>
/// <param name="colour">That of its kind.</param>
/// <param name="choose">Comes when somebody wants to know more.</param>
public sealed class LogRow(QXLogMessage last, int count, Colour colour, Action<LogRow> choose) : ViewParameters
{
    public QXLogMessage Last => last;

    public int Count => count;

    public Colour Colour => colour;

    public void Choose() => choose(this);
}
