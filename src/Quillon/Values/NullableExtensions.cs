/*
 * Reads nullable structs without throwing on empty ones: TryGetValue then gives false and the
 * type's default, TryGetWithDefault the caller's fallback.
 */
namespace Quillon;

public static class NullableExtensions
{
    public static bool TryGetValue<T>(this T? nullable, out T nullableValue) where T : struct
    {
        nullableValue = nullable.GetValueOrDefault();
        return nullable.HasValue;
    }

    public static T TryGetWithDefault<T>(this T? nullable, T defaultValue = default) where T : struct => nullable ?? defaultValue;
}
