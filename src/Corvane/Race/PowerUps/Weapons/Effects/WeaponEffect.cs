using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Acts on rivals from where its owner is; the effect lands when its time is up.</summary>
public abstract class WeaponEffect : Weapon
{
    /// <summary>The racers that this weapon has picked, in the order of picking.</summary>
    protected List<Character> TargetedOpponents { get; } = [];

    /// <summary>All rivals of the owner.</summary>
    protected List<Character> Opponents { get; } = [];

    public override TrackObjectTypes TrackObjectType => TrackObjectTypes.None;

    public override string? LayerName => null;

    public override float GetVelocity() => Owner.CurrentSpeed;

    public override void Remove()
    {
        TargetedOpponents.Clear();
        base.Remove();
    }

    /// <summary>The rival nearest to the finish whom this weapon has not picked yet and who does not use the same power-up; null for none.</summary>
    protected Character? ExecuteOnFurthestUniqueOpponent()
    {
        Character? best = null;
        float least = float.MaxValue;
        foreach (Character racer in Opponents)
        {
            float distance = World.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex);
            if (distance < least && CanTargetCharacter(racer) && WeaponManager.FindFirst(Type, racer.Params.ActiveWeapons) == null)
            {
                (best, least) = (racer, distance);
            }
        }
        if (best != null)
        {
            TargetedOpponents.Add(best);
        }
        return best;
    }

    protected virtual bool CanTargetCharacter(Character character) => !TargetedOpponents.Contains(character);

    /// <summary>A victim with a magnet pulls the effect in from any distance.</summary>
    protected override bool CanBeMagnetisedToCharacter(Character character, float magnetDistanceSqr) => TargetedOpponents.Contains(character);

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        TargetedOpponents.Clear();
        Opponents.Clear();
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            if (racers[i].IsOpponentTo(Owner))
            {
                Opponents.Add(racers[i]);
            }
        }
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        AlignToOwner(0);
    }

    protected override void Update_Disperse(float dt)
    {
        base.Update_Disperse(dt);
        AlignToOwner(0);
    }
}
