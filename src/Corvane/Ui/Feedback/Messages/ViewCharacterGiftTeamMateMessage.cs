using Corvane.Ui.Kit;

namespace Corvane.Ui.Feedback;

/// <summary>Shows who gives something to whom.</summary>
public sealed class ViewCharacterGiftTeamMateMessage : ViewFeedbackMessage
{
    private readonly ApplyTeamColours m_applyTeamColours = null!;

    public Bindable<Sprite?> CharacterSprite { get; } = new();

    public Bindable<Sprite?> TeamMateSprite { get; } = new();

    public Bindable<string> Message { get; } = new("");

    public override void SetUp(FeedbackMessage message, Vector3 from, Vector3 to)
    {
        base.SetUp(message, from, to);
        var gift = (CharacterGiftsTeamMateMessage)message;
        (CharacterSprite.Value, TeamMateSprite.Value, Message.Value) = (DriverPortraits.GetFace(gift.Character), DriverPortraits.GetFace(gift.TeamMate), gift.Message);
        m_applyTeamColours.SetTeam(gift.TeamID);
    }
}
