using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>The faces of many drivers, for what all players do together; the player's own one apart from them.</summary>
public sealed class DriverCrowd : Component
{
    private readonly Image[] m_faces = [];

    public Bindable<Sprite?> OwnFace { get; } = new();

    protected override void OnEnable()
    {
        Characters own = CharactersManager.Instance!.GetCurrentCharacter();
        OwnFace.Value = DriverPortraits.GetFace(own);
        foreach ((Image face, Characters driver) in m_faces.Zip(CharactersManager.Instance.ClientVisibleCharacterIDs.Where(driver => driver != own)))
        {
            face.Sprite = DriverPortraits.GetFace(driver);
        }
    }
}
