using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>A line that the game has logged. One that is ignored stands for all that say the same.</summary>
/// <param name="line">The line.</param>
/// <param name="place">Which one of the list it is.</param>
/// <param name="colour">That of its kind.</param>
/// <param name="letterSize">In canvas units.</param>
/// <param name="isChosen">Whether somebody reads all of it.</param>
/// <param name="choose">Comes when somebody wants to know more.</param>
public sealed class LogRow(QXLogMessage line, int place, Colour colour, float letterSize, bool isChosen, Action<QXLogMessage> choose) : ViewParameters
{
    public QXLogMessage Line => line;

    public int Place => place;

    public Colour Colour => colour;

    public float LetterSize => letterSize;

    public bool IsChosen => isChosen;

    /// <summary>How many lines it stands for, if nobody wants to read them; otherwise 0.</summary>
    public int NumberOfTimesLogged { get; set; }

    public void Choose() => choose(line);
}
