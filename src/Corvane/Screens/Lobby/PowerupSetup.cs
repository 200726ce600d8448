using System.Globalization;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Screens.Garage;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Lets the player choose what the item boxes hold for the own team.</summary>
public sealed class PowerupSetup : Component
{
    private readonly Transform m_choices = null!;
    private readonly string m_choiceTemplate = "power_up_card";
    private readonly Text m_count = null!;
    private readonly Text m_description = null!;
    private readonly List<ViewGlimletState> m_cards = [];
    private List<Glimlet> m_chosen = null!;
    private int m_slots;

    /// <summary>Shows all power-ups. A new one takes the place of the one chosen first when all places are taken.</summary>
    /// <param name="chosen">Those that are taken along; it is changed as the player picks.</param>
    public void Setup(List<Glimlet> chosen)
    {
        (m_chosen, m_slots) = (chosen, chosen.Count);
        SceneObject template = Engine.Resources.Load<SceneObject>(m_choiceTemplate)!;
        foreach (GlimletDefinition definition in GlimletDefinition.GetAll())
        {
            ViewGlimletState card = Instantiate(template, m_choices).GetComponent<ViewGlimletState>()!;
            card.Setup(new ViewGlimletDefinitionParameters(definition.GlimletID));
            card.Button.OnClick.AddListener(() => Pick(card.Glimlet));
            m_cards.Add(card);
        }
        Refresh(chosen[0]);
    }

    private void Pick(Glimlet powerup)
    {
        if (!m_chosen.Contains(powerup))
        {
            m_chosen.RemoveAt(0);
            m_chosen.Add(powerup);
        }
        Refresh(powerup);
    }

    private void Refresh(Glimlet described)
    {
        foreach (ViewGlimletState card in m_cards)
        {
            card.SetSelected(m_chosen.Contains(card.Glimlet));
        }
        m_count.Content = string.Format(CultureInfo.CurrentCulture, StringTable.GetString(StringTable.GetStringID("LABEL_POWER_UPS_HINT")), m_slots);
        m_description.Content = $"{ViewGlimletState.NameOf(described)}  <colour=#A9C8CF><size=80%>{ViewGlimletState.DescriptionOf(described)}</></>";
    }
}
