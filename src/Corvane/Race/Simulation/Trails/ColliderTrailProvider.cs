namespace Corvane.Race.Simulation;

/// <summary>A trail that does to rivals what its user says.</summary>
public sealed class ColliderTrailProvider : TrailProvider
{
    /// <summary>Somebody is in the trail of the owner, after a while without anybody.</summary>
    public FastAction<Character>? OnCharacterTrailActivated { get; set; }

    /// <summary>Comes every frame with the racer inside, the owner, and whether the racer has just come in.</summary>
    public FastAction<Character, Character, bool>? OnCharacterInTrail { get; set; }

    /// <summary>A racer has left the owner's trail.</summary>
    public FastAction<Character, Character>? OnCharacterExitTrail { get; set; }

    public FastAction<Character>? OnCharacterTrailFinished { get; set; }

    /// <summary>Whether the owner has a trail.</summary>
    public Func<Character, bool>? GetTrailValidToBeActive { get; set; }

    /// <summary>For how many seconds a place of the owner's trail lasts.</summary>
    public Func<Character, float>? GetTrailLifetime { get; set; }

    protected override float TrailLifetime => GetTrailLifetime?.Invoke(Owner) ?? 0;

    protected override bool TrailValidToBeActive => GetTrailValidToBeActive?.Invoke(Owner) ?? false;

    public override void Initialise(Character owner)
    {
        base.Initialise(owner);
        Reset(active: true);
    }

    protected override bool CharacterCanEnterTrail(Character character) => character.SessionPlayer!.TeamID != Owner.SessionPlayer!.TeamID;

    protected override void UpdateCharacterInTrail(Character character, bool isStart) => OnCharacterInTrail.Invoke(character, Owner, isStart);

    protected override void OnCharacterTrailExit(Character character) => OnCharacterExitTrail.Invoke(character, Owner);

    protected override void OnCharacterTrailEntered() => OnCharacterTrailActivated.Invoke(Owner);

    protected override void OnCharacterTrailEmpty() => OnCharacterTrailFinished.Invoke(Owner);

    protected override void OnDisable()
    {
        base.OnDisable();
        Reset(active: false);
    }
}
