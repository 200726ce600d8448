namespace Corvane.Ui.Binding;

/// <summary>Follows a value of the game while the graph is on.</summary>
public abstract class GlueSourceObservableBase<T>(Observable<T> observable) : GlueElement<T>, IGlueElement
{
    public override T GetValue() => observable.Value;

    void IGlueElement.Enable() => observable.OnValueUpdated += Refresh;

    void IGlueElement.Disable() => observable.OnValueUpdated -= Refresh;

    private void Refresh(T value) => RefreshOutputs();
}
