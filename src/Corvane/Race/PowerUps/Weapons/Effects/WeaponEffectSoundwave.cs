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
            QXEventDispatch.GenerateEvent("ScreenObstructionBegin", TimeUtils.DeltaMillisecondsToSeconds(DurationMS));
        }
        Affect(true);
    }

    protected override void Exit_Tracking()
    {
        base.Exit_Tracking();
        if (Owner.IsOpponent)
        {
            QXEventDispatch.GenerateEvent("ScreenObstructionEnd");
        }
        Affect(false);
    }

    private void Affect(bool active)
    {
        foreach (Character racer in Opponents)
        {
            racer.ActivateEffect(CharacterEffectType.CharacterSoundwaveHit, active);
            racer.Params.SetSplineInfluenceOverride(active ? 0 : null);
        }
    }
}
