namespace Corvane.Ui.Kit;

/// <summary>Lays a cover over everything that can be touched, until all who have asked for it are done.</summary>
public sealed class UIUserInteractionBlocker : Component
{
    private readonly SceneObject? m_blockerCanvas;
    private int m_blockCount;

    public void Event_GlobalBlockUIUserInteraction(bool isBlocked)
    {
        m_blockCount = Math.Max(0, m_blockCount + (isBlocked ? 1 : -1));
        m_blockerCanvas.OrNull()?.SetActive(m_blockCount > 0);
    }

    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.GlobalBlockUIUserInteraction, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterInterest(EventNames.GlobalBlockUIUserInteraction, this);
}
