namespace Corvane.Race.Presentation;

/// <summary>Lets an animation or another component show and hide the labels of the teams.</summary>
public sealed class RaceIntroEvents : Component
{
    public void ShowTeamA() => QXEventDispatch.GenerateEvent(EventNames.ShowTeamA);

    public void HideTeamA() => QXEventDispatch.GenerateEvent(EventNames.HideTeamA);

    public void ShowTeamB() => QXEventDispatch.GenerateEvent(EventNames.ShowTeamB);

    public void HideTeamB() => QXEventDispatch.GenerateEvent(EventNames.HideTeamB);
}
