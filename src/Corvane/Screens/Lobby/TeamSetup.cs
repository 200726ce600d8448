using Corvane.Data;
using Corvane.Screens.Garage;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Lets the player pick the three drivers of a team: first a place, then who takes it.</summary>
public sealed class TeamSetup : Component
{
    private readonly ViewCharacterState[] m_slots = [];
    private readonly Transform m_choices = null!;
    private readonly DriverStats m_stats = null!;
    private readonly string m_choiceTemplate = "driver_choice";
    private readonly List<ViewCharacterState> m_drivers = [];
    private Characters[] m_team = [];
    private int m_slot;

    /// <summary>Shows a team. Picking a driver that is in it already lets the two change places.</summary>
    public void Setup(Characters[] team, IEnumerable<Characters> drivers)
    {
        m_team = team;
        if (m_drivers.Count == 0)
        {
            for (int i = 0; i < m_slots.Length; i++)
            {
                int slot = i;
                m_slots[i].Button.OnClick.AddListener(() => ChooseSlot(slot));
            }
            SceneObject template = Engine.Resources.Load<SceneObject>(m_choiceTemplate)!;
            foreach (Characters driver in drivers)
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
        int held = Array.IndexOf(m_team, driver);
        if (held >= 0)
        {
            m_team[held] = m_team[m_slot];
        }
        m_team[m_slot] = driver;
        AudioClip? cheer = Engine.Resources.Load<AudioClip>($"{CharacterDefinition.Get(driver)?.Tag}_cheer");
        UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(cheer, 0);
        Refresh();
    }

    private void Refresh()
    {
        for (int i = 0; i < m_slots.Length; i++)
        {
            m_slots[i].Refresh(new ViewCharacterDefinitionParameters(m_team[i]));
            m_slots[i].SetSelected(i == m_slot);
        }
        foreach (ViewCharacterState driver in m_drivers)
        {
            driver.SetSelected(m_team.Contains(driver.Character));
        }
        m_stats.Show(m_team[m_slot]);
    }
}
