namespace Corvane.Race.Presentation;

/// <summary>The picture of one thing of a set: pale until it is collected.</summary>
public sealed class CollectableView : Component
{
    private readonly EngineEvent m_onIntroLeft = new();
    private readonly EngineEvent m_onIntroRight = new();
    private readonly EngineEvent m_onActivated = new();
    private readonly EngineEvent m_onBonus = new();

    /// <summary>Where it stands beside the one that was found.</summary>
    public enum IntroPosition { Left, Middle, Right }

    public Bindable<Sprite?> Picture { get; } = new();

    public Bindable<bool> IsCollected { get; } = new();

    /// <summary>Makes room for the one that was found.</summary>
    public void PlayIntro(IntroPosition position)
    {
        if (position != IntroPosition.Middle)
        {
            (position == IntroPosition.Left ? m_onIntroLeft : m_onIntroRight).Invoke();
        }
    }

    public void Activate()
    {
        IsCollected.Value = true;
        m_onActivated.Invoke();
    }

    /// <summary>The set is complete.</summary>
    public void ActivateBonus() => m_onBonus.Invoke();
}
