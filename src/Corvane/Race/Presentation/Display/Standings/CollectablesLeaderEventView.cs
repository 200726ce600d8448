using Corvane.Race.Simulation;
using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>Shows the set that the player's team is to collect in this race, and what of it is still missing.</summary>
public sealed class CollectablesLeaderEventView : ViewBase
{
    private readonly Transform m_collectablesParent = null!;
    private readonly CollectableView m_collectableViewTemplate = null!;
    private readonly EngineEvent m_onCollectableCollected = new();
    private readonly EngineEvent m_onBonusCollected = new();
    private readonly List<CollectableView> m_elements = [];

    public Bindable<bool> Display { get; } = new();

    protected override void OnSetup(ViewParameters? viewParams)
    {
        CollectablesLeaderEvent? collecting = null;
        Display.Value = RaceScene.Player?.TryGetModifierEvent(out collecting) == true;
        if (collecting is null)
        {
            return;
        }
        while (m_elements.Count < collecting.Configuration.ContentCount)
        {
            CollectableView element = Instantiate(m_collectableViewTemplate.SceneObject, m_collectablesParent).GetComponent<CollectableView>()!;
            element.Picture.Value = collecting.Configuration.Contents[m_elements.Count];
            m_elements.Add(element);
        }
        if (collecting.Configuration.Padding is { } padding && m_collectablesParent.GetComponent<HorizontalLayout>() is { } row)
        {
            row.Spacing = Math.Min(padding, row.Spacing);
        }
        collecting.OnCollected += Collect;
        AtShutdown(() => collecting.OnCollected -= Collect);
    }

    protected override void OnDestroy() => Shutdown();

    /// <summary>The last one makes all of them jump.</summary>
    private void Collect(int index, int count)
    {
        m_elements[index].Activate();
        if (count < m_elements.Count)
        {
            m_onCollectableCollected.Invoke();
            return;
        }
        m_onBonusCollected.Invoke();
        m_elements.ForEach(element => element.ActivateBonus());
    }
}
