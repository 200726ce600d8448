using Corvane.Data.Drivers;
using Corvane.Ui.Kit;

namespace Corvane.Ui.Feedback;

/// <summary>Shows what a driver says.</summary>
public sealed class ViewCharacterFeedbackMessage : ViewFeedbackMessage
{
    private readonly ApplyTeamColours m_applyTeamColours = null!;

    public Bindable<Sprite?> CharacterSprite { get; } = new();

    public Bindable<string> CharacterName { get; } = new("");

    public Bindable<string> Message { get; } = new("");

    public override void SetUp(FeedbackMessage message, Vector3 from, Vector3 to)
    {
        base.SetUp(message, from, to);
        var said = (CharacterFeedbackMessage)message;
        (CharacterSprite.Value, CharacterName.Value, Message.Value) = (DriverPortraits.GetFace(said.Character), CharacterDefinition.Get(said.Character)?.Name ?? "", said.Message);
        m_applyTeamColours.SetTeam(said.TeamID);
    }
}
