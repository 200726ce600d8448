namespace Protocol;

/// <summary>Instances of one message class for use again and again. When all are out, further ones stay outside the pool.</summary>
internal static class MessagePool<T> where T : Message<T>, new()
{
    private static T?[] s_instances = new T?[20];

    public static int NumAcquired { get; private set; }

    public static T Acquire()
    {
        for (int i = 0; i < s_instances.Length && NumAcquired < s_instances.Length; i++)
        {
            ref T? slot = ref s_instances[(NumAcquired + i) % s_instances.Length];
            slot ??= new T();
            if (!slot.IsPoolAcquired)
            {
                slot.IsPoolAcquired = true;
                NumAcquired++;
                slot.Reset();
                return slot;
            }
        }
        return new T();
    }

    public static void Release(T message)
    {
        if (message.IsPoolAcquired)
        {
            message.IsPoolAcquired = false;
            NumAcquired--;
        }
    }

    public static void Resize(int size)
    {
        foreach (T? message in s_instances)
        {
            message?.IsPoolAcquired = false;
        }
        s_instances = new T?[size];
        NumAcquired = 0;
    }
}
