using Corvane.Data.PowerUps;
using Corvane.Meta.Roster;
using Corvane.Screens.Garage;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Lets the player choose what the item boxes hold for the own team.</summary>
public sealed class PowerupSetup : Component
{
    private readonly Transform m_choices = null!;
    private readonly string m_choiceTemplate = "power_up_card";
    private readonly Text m_description = null!;
    private readonly List<ViewGlimletState> m_cards = [];
    private GlimletLoadout m_loadout;

    /// <summary>Where the last power-up was chosen; the next one comes behind it.</summary>
    private int m_place = -1;

    /// <summary>How many power-ups are taken along.</summary>
    public Bindable<int> Count { get; } = new();

    private GlimletManager.CachedGlimletSlot[] Slots => GlimletManager.Instance!.GetCachedGlimletSlots(m_loadout);

    /// <summary>Shows all power-ups, and which of them are taken along. A new one takes the next place that is not too common for it.</summary>
    /// <param name="loadout">The set.</param>
    /// <param name="equalLevel">That all have in the race; 0 for their own.</param>
    public void Setup(GlimletLoadout loadout, int equalLevel)
    {
        m_loadout = loadout;
        if (m_cards.Count == 0)
        {
            Populate();
        }
        ShowLevels(equalLevel);
        Refresh(Slots[0].Glimlet);
    }

    /// <summary>Gives each card the level that it has in the race.</summary>
    public void ShowLevels(int equalLevel)
    {
        foreach (ViewGlimletState card in m_cards)
        {
            card.Refresh(new ViewGlimletDefinitionParameters(card.Glimlet) { GlimletLevelOverride = PracticeLoan.GetRaceLevel(card.Glimlet, equalLevel) });
        }
    }

    private void Populate()
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_choiceTemplate)!;
        foreach (GlimletDefinition definition in GlimletDefinition.GetAll())
        {
            ViewGlimletState card = Instantiate(template, m_choices).GetComponent<ViewGlimletState>()!;
            card.Setup(new ViewGlimletDefinitionParameters(definition.GlimletID));
            card.Button.OnClick.AddListener(() => Pick(card.Glimlet));
            m_cards.Add(card);
        }
    }

    private void Pick(Glimlet powerup)
    {
        GlimletManager manager = GlimletManager.Instance!;
        IEnumerable<int> places = Enumerable.Range(m_place + 1, Slots.Length).Select(place => place % Slots.Length).Where(place => manager.CanTake(m_loadout, place, powerup));
        if (!manager.IsGlimletInCachedLoadout(powerup, m_loadout) && places.Any())
        {
            m_place = places.First();
            manager.UpdateGlimletCache(m_loadout, m_place, powerup);
            manager.UpdateGlimletLoadouts();
        }
        Refresh(powerup);
    }

    private void Refresh(Glimlet described)
    {
        foreach (ViewGlimletState card in m_cards)
        {
            card.SetActive(PracticeLoan.CanJoin(card.Glimlet, m_loadout));
            card.Selected.Value = GlimletManager.Instance!.IsGlimletInCachedLoadout(card.Glimlet, m_loadout);
        }
        Count.Value = Slots.Length;
        GlimletDefinition definition = GlimletDefinition.Get(described)!;
        m_description.Content = $"{definition.Name}  <colour=#A9C8CF><size=80%>{definition.Description}</></>";
    }
}
