namespace Corvane.Race.Simulation;

/// <summary>Hears whom its racer passes.</summary>
public abstract class OvertakingListener : Component
{
    protected Character Character { get; private set; } = null!;

    public void SetUp(Character character)
    {
        Character = character;
        character.OnOvertakeCharacterIndex += OnOvertakeCharacterIndex;
    }

    protected override void OnDestroy()
    {
        if (Character != null)
        {
            Character.OnOvertakeCharacterIndex -= OnOvertakeCharacterIndex;
        }
    }

    protected abstract void OnOvertakeCharacterIndex(int index);
}
