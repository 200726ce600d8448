namespace Corvane.Ui.Binding;

/// <summary>Hands each value to the game.</summary>
public abstract class GlueTargetAction<T>(Action<T> setMethod) : IGlueTarget<T>
{
    public IGlueSource<T>? Input { get; set; }

    public void Refresh() => setMethod(Input!.GetValue());
}
