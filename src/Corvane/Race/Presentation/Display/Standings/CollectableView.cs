namespace Corvane.Race.Presentation;

/// <summary>The picture of one thing of a set: pale until it is collected.</summary>
public sealed class CollectableView : Component
{
    private readonly EngineEvent m_onActivated = new();
    private readonly EngineEvent m_onBonus = new();

    public Bindable<Sprite?> Picture { get; } = new();

    public Bindable<bool> IsCollected { get; } = new();

    public void Activate()
    {
        IsCollected.Value = true;
        m_onActivated.Invoke();
    }

    /// <summary>The set is complete.</summary>
    public void ActivateBonus() => m_onBonus.Invoke();
}
