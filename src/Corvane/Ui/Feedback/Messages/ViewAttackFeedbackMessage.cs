using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells who hit whom, and with what.</summary>
public sealed class ViewAttackFeedbackMessage : ViewFeedbackMessage
{
    private static readonly Dictionary<(FeedbackMessageTypes, bool), Strings> s_texts = [];

    private readonly ApplyTeamColours m_applyAggressorColours = null!;
    private readonly ApplyTeamColours m_applyVictimColours = null!;
    private readonly Image m_aggressorSprite = null!;
    private readonly Image m_victimSprite = null!;
    private readonly Image m_powerSprite = null!;
    private readonly LocalisedUIString m_text = null!;

    /// <summary>Who hits itself stands alone.</summary>
    public Bindable<bool> HasVictim { get; } = new();

    /// <summary>The hit has only cost a shield.</summary>
    public Bindable<bool> AttackHitShield { get; } = new();

    public override void SetUp(FeedbackMessage message, Vector3 from, Vector3 to)
    {
        base.SetUp(message, from, to);
        var attack = (AttackFeedbackMessage)message;
        m_applyAggressorColours.SetTeam(attack.AggressorTeamID);
        m_applyVictimColours.SetTeam(attack.VictimTeamID);
        m_aggressorSprite.Sprite = DriverPortraits.GetFace(attack.AggressorCharacter);
        m_victimSprite.Sprite = DriverPortraits.GetFace(attack.VictimCharacter);
        m_powerSprite.Sprite = GlimletManager.GetHudSpriteFor(attack.PowerupUsed);
        (HasVictim.Value, AttackHitShield.Value) = (attack.MessageType != FeedbackMessageTypes.LocalAttacksSelf, attack.DidBreakShield);
        m_text.Identifier = TextFor(attack);
    }

    private static Strings TextFor(AttackFeedbackMessage attack)
    {
        if (!s_texts.TryGetValue((attack.MessageType, attack.DidBreakShield), out Strings text))
        {
            text = StringTable.GetStringID(attack.DidBreakShield ? "FEEDBACK_SHIELD_BROKEN" : "FEEDBACK_" + attack.MessageType.GetString());
            s_texts[(attack.MessageType, attack.DidBreakShield)] = text;
        }
        return text;
    }
}
