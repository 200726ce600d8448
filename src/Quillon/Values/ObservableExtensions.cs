using System.Diagnostics.CodeAnalysis;

namespace Quillon;

public static class ObservableExtensions
{
    /// <summary>Gets the value if there is one.</summary>
    public static bool TryGet<T>(this Observable<T> observable, [NotNullWhen(true)] out T? value) where T : class
    {
        value = observable.Value;
        return value is not null;
    }
}
