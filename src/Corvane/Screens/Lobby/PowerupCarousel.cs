using Corvane.Data.PowerUps;
using Corvane.Screens.Garage;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Lobby;

/// <summary>Shows all power-ups in a list, and names the one in its middle.</summary>
public sealed class PowerupCarousel : Component
{
    private readonly ViewsListAdapter m_list = null!;
    private readonly string m_cardTemplate = "power_up_card";
    private readonly Text m_name = null!;

    protected override void Start()
    {
        ViewGlimletState card = Engine.Resources.Load<SceneObject>(m_cardTemplate)!.GetComponent<ViewGlimletState>()!;
        m_list.SetUp(card, [.. GlimletDefinition.GetAll().Select(definition => new ViewGlimletDefinitionParameters(definition.GlimletID))]);
    }

    protected override void Update()
    {
        if (m_list.Middle is { View: ViewGlimletState middle })
        {
            m_name.Content = GlimletDefinition.Get(middle.Glimlet)!.Name;
        }
    }
}
