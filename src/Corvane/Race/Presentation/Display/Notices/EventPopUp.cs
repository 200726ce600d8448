namespace Corvane.Race.Presentation;

/// <summary>Tells the player to hurry, or that time is up.</summary>
public sealed class EventPopUp : Component
{
    private static PopUpType s_showNext;

    private readonly SceneObject? m_hurryUp;
    private readonly SceneObject? m_timesUp;

    public enum PopUpType { HurryUp, TimesUp }

    /// <summary>Chooses what is told when a pop-up is set up next.</summary>
    public static void ShowNext(PopUpType type) => s_showNext = type;

    public void Setup()
    {
        m_hurryUp.OrNull()?.SetActive(s_showNext == PopUpType.HurryUp);
        m_timesUp.OrNull()?.SetActive(s_showNext == PopUpType.TimesUp);
    }
}
