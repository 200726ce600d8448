using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>An input of a node that reads one type. Texts and objects take everything, whole numbers take enumerations too.</summary>
public sealed class BindReference<T> : BindReference
{
    /// <summary>What is there now; what is not connected is nothing, 0, false or an empty text.</summary>
    public T Value => GetIBindable() switch
    {
        Bindable<T> exact => exact.Value,
        var other when typeof(T) == typeof(string) => (T)(object)(Convert.ToString(other?.GetValue(), CultureInfo.CurrentCulture) ?? ""),
        _ when typeof(T) == typeof(object) => (T)GetValue()!,
        var other => other?.GetValue() is { } value ? (T)(value is Enum && typeof(T) == typeof(int) ? Convert.ToInt32(value, CultureInfo.InvariantCulture) : value) : default!,
    };

    protected override bool Accepts(Type type) =>
        typeof(T) == typeof(string) || typeof(T).IsAssignableFrom(type) || (typeof(T) == typeof(int) && type.IsEnum);
}
