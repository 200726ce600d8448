using Quillon.Collections;

namespace Quillon;

/// <summary>32 flags in one number.</summary>
public record struct BitFlags32(int Flags)
{
    public const int MaxBitCount = 32;

    public static implicit operator BitFlags32(int flags) => new(flags);

    /// <summary>All members of an enumeration of flags in one mask.</summary>
    public static int AllSelected<T>() where T : struct, Enum => Array.ConvertAll(Enum.GetValues<T>(), EnumUtilities.ToInt).Aggregate(0, (mask, value) => mask | value);

    /// <summary>One bit for each member of any other enumeration, at the place of its number modulo 32.</summary>
    public static int AllSelectedNonFlags<T>() where T : struct, Enum => Array.ConvertAll(Enum.GetValues<T>(), SelectFlag).Aggregate(0, (mask, flag) => mask | flag);

    public static int SelectFlag<T>(T val) where T : struct, Enum => 1 << EnumUtilities.ToInt(val);

    /// <summary>Whether all flags of a mask are set.</summary>
    public readonly bool IsSet(int mask) => (Flags & mask) == mask;

    public readonly bool IsAnySet(int mask = -1) => (Flags & mask) != 0;

    /// <summary>Whether these flags are set, and no others.</summary>
    public readonly bool IsAllSet(int flags) => Flags == flags;

    public void Set(int mask, bool value) => Flags = value ? Flags | mask : Flags & ~mask;

    public readonly bool IsIndexSet(int index) => IsAnySet(1 << index);

    public void SetIndex(int index, bool value) => Set(1 << index, value);

    public void Clear() => Flags = 0;

    public readonly int ToInt() => Flags;

    public void Copy(BitFlags32 other) => Flags = other.Flags;
}
