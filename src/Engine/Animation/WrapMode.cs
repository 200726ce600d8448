namespace Engine;

/// <summary>What a clip does when it has come to its end.</summary>
public enum WrapMode
{
    /// <summary>Stops and leaves everything as it is.</summary>
    Once,
    Loop,
    PingPong,
}
