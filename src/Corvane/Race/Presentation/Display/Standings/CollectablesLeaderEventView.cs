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
    private int? m_collectableToTrigger;
    private int m_collectablesCollected;

    public Bindable<bool> Display { get; } = new();

    public Bindable<bool> IsAnimating { get; } = new();

    /// <summary>Comes from the row's animation, once the others have made room. The last one makes all of them jump.</summary>
    public void Action_TriggerCollectable()
    {
        if (m_collectableToTrigger is not { } found)
        {
            return;
        }
        m_collectableToTrigger = null;
        m_elements[found].Activate();
        if (m_collectablesCollected == m_elements.Count)
        {
            m_elements.ForEach(element => element.ActivateBonus());
        }
    }

    public void Action_AnimationComplete() => IsAnimating.Value = false;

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

    /// <summary>The others move aside for what was found. One that was found a moment before need not wait any longer.</summary>
    private void Collect(int index, int count)
    {
        Action_TriggerCollectable();
        IsAnimating.Value = true;
        for (int i = 0; i < m_elements.Count; i++)
        {
            m_elements[i].PlayIntro(i < index ? CollectableView.IntroPosition.Left : i > index ? CollectableView.IntroPosition.Right : CollectableView.IntroPosition.Middle);
        }
        (m_collectableToTrigger, m_collectablesCollected) = (index, count);
        (count < m_elements.Count ? m_onCollectableCollected : m_onBonusCollected).Invoke();
    }
}
