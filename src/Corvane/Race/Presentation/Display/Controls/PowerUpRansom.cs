using System.Globalization;
using Corvane.Race.Net;

namespace Corvane.Race.Presentation;

/// <summary>A price in rings, and whether the player can pay it now: for power-ups that keep something until they are paid.</summary>
public sealed class PowerUpRansom : Component
{
    private readonly Text m_costText = null!;
    private readonly RectTransform? m_trapVisualRoot;
    private readonly float m_unlockedSizeDelta = 18;
    private readonly Colour m_lockedColor = new(1, 0, 0);
    private readonly EngineEvent m_onCanAfford = new();
    private readonly EngineEvent m_onCannotAfford = new();
    private Vector2 m_cachedRootSize;
    private Colour m_cachedTextColor;

    public bool CanAfford { get; private set; }

    public int Cost { get; private set; }

    public void Initialize(int cost)
    {
        Cost = cost;
        m_costText.Content = cost.ToString("n0", CultureInfo.CurrentCulture);
        RunRingsValueChangedForceInvoke(RaceScene.Session.CurrentRunData.RingCount);
    }

    public void SetActive(bool active) => SceneObject.SetActive(active);

    /// <summary>Shows what so many rings can pay, also when that is no news.</summary>
    public void RunRingsValueChangedForceInvoke(int rings)
    {
        CanAfford = rings >= Cost;
        (CanAfford ? m_onCanAfford : m_onCannotAfford).Invoke();
        m_costText.Colour = CanAfford ? m_cachedTextColor : m_lockedColor;
        if (m_trapVisualRoot.OrNull() is { } trap)
        {
            trap.SizeDelta = m_cachedRootSize + (CanAfford ? new Vector2(m_unlockedSizeDelta) : default);
        }
    }

    protected override void Awake() => (m_cachedTextColor, m_cachedRootSize) = (m_costText.Colour, m_trapVisualRoot.OrNull()?.SizeDelta ?? default);

    protected override void OnEnable() => RaceScene.Session.CurrentRunData.OnRunRingsValueChanged += RunRingsValueChanged;

    protected override void OnDisable() => SessionManager.CurrentSession?.CurrentRunData.OnRunRingsValueChanged -= RunRingsValueChanged;

    private void RunRingsValueChanged(int rings)
    {
        if (rings >= Cost != CanAfford)
        {
            RunRingsValueChangedForceInvoke(rings);
        }
    }
}
