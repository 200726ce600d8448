using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Rivals lose the road's help with steering, and the player among them sees bubbles.</summary>
public sealed class WeaponEffectSoundwave : WeaponEffect
{
    public override int DurationMS => (int)(Owner.Params.PowerupObscureScreenDurationInSecs * 1000 * DurationModifier);

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        if (Owner.IsOpponent)
        {
            QXEventDispatch.GenerateEvent(EventNames.ScreenObstructionBegin, TimeUtils.DeltaMillisecondsToSeconds(DurationMS));
        }
        Affect(true);
        Opponents.Find(static racer => racer.IsLocalPlayer).OrNull()?.TellOfHit(Owner.SessionPlayer, Type);
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        TakeHelp(true);         // the end of another wave may have given it back
    }

    protected override void Exit_Tracking()
    {
        base.Exit_Tracking();
        if (Owner.IsOpponent)
        {
            QXEventDispatch.GenerateEvent(EventNames.ScreenObstructionEnd);
        }
        Affect(false);
    }

    private void Affect(bool active)
    {
        foreach (Character racer in Opponents)
        {
            racer.ActivateEffect(CharacterEffectType.CharacterSoundwaveHit, active);
        }
        TakeHelp(active);
    }

    /// <summary>Takes the road's help from rivals, or gives it back; those who are through keep what leads them home.</summary>
    private void TakeHelp(bool takes)
    {
        foreach (Character racer in Opponents)
        {
            if (!racer.IsFinished)
            {
                racer.Params.SetSplineInfluenceOverride(takes ? 0 : null);
            }
        }
    }
}
