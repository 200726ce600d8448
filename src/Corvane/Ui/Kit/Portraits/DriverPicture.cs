using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Shows one driver in the picture on its object, whoever the player has.</summary>
public sealed class DriverPicture : Component
{
    private readonly Characters m_character;

    protected override void OnEnable() => GetComponent<Image>()!.Sprite = DriverPortraits.Get(m_character);
}
