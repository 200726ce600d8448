using Corvane.Data.Cards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A place for power-ups, marked by podium and cap of the highest rarity that it takes.</summary>
public sealed class ViewGlimletSlot : ViewBase<ViewGlimletSlotParameters>
{
    private ViewGlimletSlotPodium? m_podium;

    public Bindable<Rarities> Rarity { get; } = new();

    protected override void OnSetup(ViewGlimletSlotParameters parameters)
    {
        if (Rarity == parameters.Rarity)
        {
            return;
        }
        Rarity.Value = parameters.Rarity;
        Destroy(m_podium.OrNull()?.SceneObject);
        m_podium = null;
        if (GlimletAndSlotRarityDataLookup.Get(Rarity) is { GlimletSlotPodiumTemplate: { } podium, GlimletCapTemplate: { } cap })
        {
            m_podium = Instantiate(podium, Transform).GetComponent<ViewGlimletSlotPodium>()!;
            m_podium.Colour.Value = RarityDefinition.Get(Rarity)!.BackgroundGradientStart;
            Instantiate(cap, m_podium.CapRoot).GetComponent<ViewGlimletCap>()!.Refresh(new ViewGlimletCapParameters { Rarity = Rarity, IsLit = true, IsActivated = true });
        }
    }
}
