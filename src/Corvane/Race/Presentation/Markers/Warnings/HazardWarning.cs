using Corvane.Meta.Roster;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>One pointer of <see cref="HazardWarnings"/>: what comes, and from where.</summary>
public sealed class HazardWarning : Component
{
    private readonly OffScreenPointer m_pointer = null!;
    private readonly Transform m_arrowPivot = null!;
    private readonly Image m_icon = null!;

    public OffScreenPointer Pointer => m_pointer;

    public float NormalizedDistance { get; private set; } = 1;

    public void SetTarget(Transform? target, Glimlet powerup)
    {
        m_pointer.SetTarget(target);
        m_icon.Sprite = GlimletManager.GetRaceSpriteFor(powerup);
    }

    protected override void Awake()
    {
        m_pointer.OnSetRotation += degrees => m_arrowPivot.LocalEulerAngles = new Vector3(0, 0, degrees);
        m_pointer.OnSetNormalizedDistance += distance => NormalizedDistance = distance;
    }
}
