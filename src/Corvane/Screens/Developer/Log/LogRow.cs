using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>A text that the game has logged, however often.</summary>
/// <param name="last">The line that came last.</param>
/// <param name="count">How often it came.</param>
/// <param name="colour">That of its kind.</param>
/// <param name="letterSize">In canvas units.</param>
/// <param name="choose">Comes when somebody wants to know more.</param>
public sealed class LogRow(QXLogMessage last, int count, Colour colour, float letterSize, Action<LogRow> choose) : ViewParameters
{
    public QXLogMessage Last => last;

    public int Count => count;

    public Colour Colour => colour;

    public float LetterSize => letterSize;

    public void Choose() => choose(this);
}
