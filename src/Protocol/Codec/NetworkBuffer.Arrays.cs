using System.Runtime.CompilerServices;

namespace Protocol;

/// <summary>Arrays: a count, then the elements, each in its own form.</summary>
public partial struct NetworkBuffer
{
    public void writeBoolArray(bool[] values) => WriteArray<BoolForm, bool>(values);

    public void writeInt32Array(int[] values) => WriteArray<Int32Form, int>(values);

    public void writeInt64Array(long[] values) => WriteArray<Int64Form, long>(values);

    public void writeSInt32Array(int[] values) => WriteArray<SInt32Form, int>(values);

    public void writeSInt64Array(long[] values) => WriteArray<Int64Form, long>(values);

    public void writeFixed32Array(int[] values) => WriteArray<Fixed32Form, int>(values);

    public void writeFixed64Array(long[] values) => WriteArray<Fixed64Form, long>(values);

    public void writeFloatArray(float[] values) => WriteArray<FloatForm, float>(values);

    public void writeDoubleArray(double[] values) => WriteArray<DoubleForm, double>(values);

    public void writeStringArray(string?[] values) => WriteArray<StringForm, string?>(values);

    /// <summary>Each id stands behind a flag that tells whether it is there.</summary>
    public void writeIDArray(byte[]?[] values) => WriteArray<IdForm, byte[]?>(values);

    public void writeEnumArray<T>(T[] values) where T : struct, Enum => WriteArray<EnumForm<T>, T>(values);

    public bool[] readBoolArray() => ReadArray<BoolForm, bool>();

    public int[] readInt32Array() => ReadArray<Int32Form, int>();

    public long[] readInt64Array() => ReadArray<Int64Form, long>();

    public int[] readSInt32Array() => ReadArray<SInt32Form, int>();

    public long[] readSInt64Array() => ReadArray<Int64Form, long>();

    public int[] readFixed32Array() => ReadArray<Fixed32Form, int>();

    public long[] readFixed64Array() => ReadArray<Fixed64Form, long>();

    public float[] readFloatArray() => ReadArray<FloatForm, float>();

    public double[] readDoubleArray() => ReadArray<DoubleForm, double>();

    public string?[] readStringArray() => ReadArray<StringForm, string?>();

    public byte[]?[] readIDArray() => ReadArray<IdForm, byte[]?>();

    public T[] readEnumArray<T>() where T : struct, Enum => ReadArray<EnumForm<T>, T>();

    internal static int boolArrayLength(bool[] values) => ArrayLength<BoolForm, bool>(values);

    internal static int int32ArrayLength(int[] values) => ArrayLength<Int32Form, int>(values);

    internal static int int64ArrayLength(long[] values) => ArrayLength<Int64Form, long>(values);

    internal static int floatArrayLength(float[] values) => ArrayLength<FloatForm, float>(values);

    internal static int stringArrayLength(string?[] values) => ArrayLength<StringForm, string?>(values);

    internal static int enumArrayLength<T>(T[] values) where T : struct, Enum => ArrayLength<EnumForm<T>, T>(values);

    /// <summary>Reads a count and refuses one that the remaining bytes cannot hold, before anything is allocated.</summary>
    internal int readCount(int shortestElement)
    {
        int count = readInt32();
        return count >= 0 && count <= Remaining / shortestElement ? count : throw Overrun();
    }

    private void WriteArray<TForm, T>(T[] values) where TForm : IElementForm<T>
    {
        writeInt32(values.Length);
        foreach (T value in values)
        {
            TForm.Write(ref this, value);
        }
    }

    private T[] ReadArray<TForm, T>() where TForm : IElementForm<T>
    {
        var values = new T[readCount(TForm.Shortest)];
        for (int i = 0; i < values.Length; i++)
        {
            values[i] = TForm.Read(ref this);
        }
        return values;
    }

    private static int ArrayLength<TForm, T>(T[] values) where TForm : IElementForm<T>
    {
        int length = varInt32Length(values.Length);
        foreach (T value in values)
        {
            length += TForm.Length(value);
        }
        return length;
    }

    /// <summary>How one kind of element is written in an array.</summary>
    private interface IElementForm<T>
    {
        /// <summary>The fewest bytes that an element takes.</summary>
        static abstract int Shortest { get; }
        static abstract int Length(T value);
        static abstract void Write(ref NetworkBuffer buffer, T value);
        static abstract T Read(ref NetworkBuffer buffer);
    }

    private readonly struct BoolForm : IElementForm<bool>
    {
        public static int Shortest => 1;
        public static int Length(bool value) => 1;
        public static void Write(ref NetworkBuffer buffer, bool value) => buffer.writeBool(value);
        public static bool Read(ref NetworkBuffer buffer) => buffer.readBool();
    }

    private readonly struct Int32Form : IElementForm<int>
    {
        public static int Shortest => 1;
        public static int Length(int value) => varInt32Length(value);
        public static void Write(ref NetworkBuffer buffer, int value) => buffer.writeInt32(value);
        public static int Read(ref NetworkBuffer buffer) => buffer.readInt32();
    }

    private readonly struct EnumForm<T> : IElementForm<T> where T : struct, Enum
    {
        public static int Shortest => 1;
        public static int Length(T value) => varInt32Length(Unsafe.BitCast<T, int>(value));
        public static void Write(ref NetworkBuffer buffer, T value) => buffer.writeInt32(Unsafe.BitCast<T, int>(value));
        public static T Read(ref NetworkBuffer buffer) => Unsafe.BitCast<int, T>(buffer.readInt32());
    }

    private readonly struct Int64Form : IElementForm<long>
    {
        public static int Shortest => 1;
        public static int Length(long value) => varInt64Length(value);
        public static void Write(ref NetworkBuffer buffer, long value) => buffer.writeInt64(value);
        public static long Read(ref NetworkBuffer buffer) => buffer.readInt64();
    }

    private readonly struct SInt32Form : IElementForm<int>
    {
        public static int Shortest => 1;
        public static int Length(int value) => varInt32ZigZagLength(value);
        public static void Write(ref NetworkBuffer buffer, int value) => buffer.writeSInt32(value);
        public static int Read(ref NetworkBuffer buffer) => buffer.readSInt32();
    }

    private readonly struct Fixed32Form : IElementForm<int>
    {
        public static int Shortest => 4;
        public static int Length(int value) => 4;
        public static void Write(ref NetworkBuffer buffer, int value) => buffer.writeFixed32(value);
        public static int Read(ref NetworkBuffer buffer) => buffer.readFixed32();
    }

    private readonly struct Fixed64Form : IElementForm<long>
    {
        public static int Shortest => 8;
        public static int Length(long value) => 8;
        public static void Write(ref NetworkBuffer buffer, long value) => buffer.writeFixed64(value);
        public static long Read(ref NetworkBuffer buffer) => buffer.readFixed64();
    }

    private readonly struct FloatForm : IElementForm<float>
    {
        public static int Shortest => 4;
        public static int Length(float value) => 4;
        public static void Write(ref NetworkBuffer buffer, float value) => buffer.writeFloat(value);
        public static float Read(ref NetworkBuffer buffer) => buffer.readFloat();
    }

    private readonly struct DoubleForm : IElementForm<double>
    {
        public static int Shortest => 8;
        public static int Length(double value) => 8;
        public static void Write(ref NetworkBuffer buffer, double value) => buffer.writeDouble(value);
        public static double Read(ref NetworkBuffer buffer) => buffer.readDouble();
    }

    private readonly struct StringForm : IElementForm<string?>
    {
        public static int Shortest => 1;
        public static int Length(string? value) => stringLength(value);
        public static void Write(ref NetworkBuffer buffer, string? value) => buffer.writeString(value);
        public static string? Read(ref NetworkBuffer buffer) => buffer.readString();
    }

    private readonly struct IdForm : IElementForm<byte[]?>
    {
        public static int Shortest => 1;
        public static int Length(byte[]? value) => value is null ? 1 : 1 + IdLength;

        public static void Write(ref NetworkBuffer buffer, byte[]? value)
        {
            buffer.writeBool(value is not null);
            if (value is not null)
            {
                buffer.writeID(value);
            }
        }

        public static byte[]? Read(ref NetworkBuffer buffer) => buffer.readBool() ? buffer.readID() : null;
    }
}
