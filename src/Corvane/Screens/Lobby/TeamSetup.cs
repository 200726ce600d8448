using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Lets the player pick the three drivers of a team: first a place, then who takes it. Who races alone has one place.</summary>
public sealed class TeamSetup : Component
{
    private readonly ViewCharacterState[] m_slots = [];
    private readonly Transform m_choices = null!;
    private readonly DriverStats m_stats = null!;
    private readonly string m_choiceTemplate = "driver_choice";
    private readonly List<ViewCharacterState> m_drivers = [];
    private CharacterLoadout m_loadout;
    private int m_slot;

    /// <summary>The first driver races without the others.</summary>
    public Bindable<bool> IsSolo { get; } = new();

    /// <summary>Who of the team go together; empty for nobody.</summary>
    public Bindable<string> SynergyText { get; } = new("");

    public Bindable<Sprite?> SynergySign { get; } = new();

    public Bindable<bool> HasSynergy { get; } = new();

    private CharactersManager.CachedCharacterSlot[] Team => CharactersManager.Instance!.GetCachedCharacterSlots(m_loadout);

    /// <summary>Shows a team. Picking a driver that is in it already lets the two change places.</summary>
    public void Setup(CharacterLoadout loadout, bool isSolo = false)
    {
        (m_loadout, IsSolo.Value, m_slot) = (loadout, isSolo, isSolo ? 0 : m_slot);
        if (m_drivers.Count == 0)
        {
            for (int i = 0; i < m_slots.Length; i++)
            {
                int slot = i;
                m_slots[i].Button.OnClick.AddListener(() => ChooseSlot(slot));
            }
            SceneObject template = Engine.Resources.Load<SceneObject>(m_choiceTemplate)!;
            foreach (Characters driver in CharactersManager.Instance!.ClientVisibleCharacterIDs)
            {
                ViewCharacterState choice = Instantiate(template, m_choices).GetComponent<ViewCharacterState>()!;
                choice.Setup(new ViewCharacterDefinitionParameters(driver));
                choice.Button.OnClick.AddListener(() => Pick(driver));
                m_drivers.Add(choice);
            }
        }
        Refresh();
    }

    private void ChooseSlot(int slot)
    {
        m_slot = slot;
        Refresh();
    }

    private void Pick(Characters driver)
    {
        CharactersManager.Instance!.SwitchCharacterCache(m_loadout, Team[m_slot].Character, driver);
        CharactersManager.Instance.UpdateCharacterLoadouts();
        UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(CharacterDefinition.Get(driver)?.SwitchedInAudioClipENG, 0);
        Refresh();
    }

    private void Refresh()
    {
        Characters[] racing = [.. Team.Take(IsSolo ? 1 : Team.Length).Select(slot => slot.Character)];
        (SynergyText.Value, SynergySign.Value) = ViewCharacterLoadout.DescribeSynergy(racing);
        HasSynergy.Value = SynergyText.Value.Length > 0;
        for (int i = 0; i < m_slots.Length; i++)
        {
            m_slots[i].Refresh(new ViewCharacterDefinitionParameters(Team[i].Character));
            m_slots[i].SetActive(i < racing.Length);
            m_slots[i].Selected.Value = i == m_slot;
        }
        foreach (ViewCharacterState driver in m_drivers)
        {
            driver.Refresh(new ViewCharacterDefinitionParameters(driver.Character));
            driver.SetActive(PracticeLoan.CanJoin(driver.Character, m_loadout));
            driver.Selected.Value = racing.Contains(driver.Character);
        }
        m_stats.Show(Team[m_slot].Character);
    }
}
