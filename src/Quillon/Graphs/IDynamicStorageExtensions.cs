namespace Quillon.Graphs;

/// <summary>Ways to read and change what a storage keeps. A value of another type than the one asked for is an error, in the log and for the caller.</summary>
public static class IDynamicStorageExtensions
{
    /// <summary>Gives a stored object back as the value that it holds.</summary>
    public static M? ConvertValue<M>(this IDynamicStorage storage, DynamicStorageKey<M> key, object? value)
    {
        try
        {
            return value is IDynamicStorage.Var<M> box ? box.Value : (M?)value;
        }
        catch (Exception failure) when (failure is InvalidCastException or NullReferenceException)
        {
            QXOutput.LogError($"Failed to retrieve value with name '{key.Key}' due to exception '{failure.Message}'");
            throw;
        }
    }

    public static bool TryGetValue<M>(this IDynamicStorage storage, DynamicStorageKey<M> key, out M? value)
    {
        bool found = storage.GetCollection().TryGetValue(key.Key, out object? stored);
        value = found ? storage.ConvertValue(key, stored) : default;
        return found;
    }

    public static bool HasValue<M>(this IDynamicStorage storage, DynamicStorageKey<M> key) => storage.TryGetValue(key, out _);

    /// <summary>Whether there is a value, of whatever type.</summary>
    public static bool HasValue(this IDynamicStorage storage, DynamicStorageKey storageKey) => storage.GetCollection().ContainsKey(storageKey);

    /// <summary>Takes a value out of the storage.</summary>
    public static bool TryRemoveValue<M>(this IDynamicStorage storage, DynamicStorageKey<M> key, out M? value) => storage.TryGetValue(key, out value) && storage.RemoveValue(key);

    /// <summary>The value, or the default one, which is not kept.</summary>
    public static M? GetValueOnly<M>(this IDynamicStorage storage, DynamicStorageKey<M> key, M? defaultValue = default) => storage.GetValue(key, defaultValue, storeDefault: false);

    public static void FillValueOnly<M>(this IDynamicStorage storage, DynamicStorageKey<M> key, out M? value, M? defaultValue = default) => value = storage.GetValueOnly(key, defaultValue);

    public static void FillValue<M>(this IDynamicStorage storage, DynamicStorageKey<M> key, out M? value, M? defaultValue = default, bool storeDefault = true) => value = storage.GetValue(key, defaultValue, storeDefault);

    /// <summary>The value, or a new one, which is kept.</summary>
    public static M? GetOrCreate<M>(this IDynamicStorage storage, DynamicStorageKey<M> key) where M : new() => storage.GetOrCreate(key, static () => new M());

    public static M? GetOrCreate<M>(this IDynamicStorage storage, DynamicStorageKey<M> key, Func<M> createCallback)
    {
        if (!storage.TryGetValue(key, out M? value))
        {
            storage.SetValue(key, value = createCallback());
        }
        return value;
    }

    /// <summary>Adds to a number, which begins with the default value; whole numbers wrap.</summary>
    public static M AdjustValue<M>(this IDynamicStorage storage, DynamicStorageKey<M> storageKey, M adjustment, M defaultValue = default) where M : struct, INumber<M>
    {
        M sum = unchecked(storage.GetValueOnly(storageKey, defaultValue) + adjustment);
        storage.SetValue(storageKey, sum);
        return sum;
    }

    public static void AdjustValue(this IDynamicStorage storage, DynamicStorageKey<float> storageKey, float adjustment, out float originalValue, out float adjustedValue, float defaultValue = 0)
    {
        originalValue = storage.GetValueOnly(storageKey, defaultValue);
        adjustedValue = storage.AdjustValue(storageKey, adjustment, defaultValue);
    }
}
