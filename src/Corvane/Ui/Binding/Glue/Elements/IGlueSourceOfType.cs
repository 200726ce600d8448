namespace Corvane.Ui.Binding;

/// <summary>A source of values of one type; one of sprites is also one of engine objects.</summary>
public interface IGlueSource<out T> : IGlueSource
{
    T GetValue();

    string? IGlueSource.DebugGetValue() => GetValue()?.ToString();
}
