namespace Corvane.Screens.Flow;

/// <summary>Begins the game once everything that lives as long as the program is there.</summary>
[ExecutionOrder(10000)]
public sealed class EntryPoint : Component
{
    protected override void Start() => AppFlow.Instance!.LoadApp();
}
