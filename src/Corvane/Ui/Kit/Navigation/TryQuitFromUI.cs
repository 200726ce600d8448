namespace Corvane.Ui.Kit;

/// <summary>Lets a button lead out of the game: in full screen there is no other way for the mouse.</summary>
public sealed class TryQuitFromUI : Component
{
    public void TryQuit() => BackButtonManager.AskToQuit();
}
