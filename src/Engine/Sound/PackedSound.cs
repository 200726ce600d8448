namespace Engine;

/// <summary>A long sound as its file holds it.</summary>
/// <param name="Packets">Stretches of <see cref="CompressedSound.PacketFrames"/> each.</param>
/// <param name="Channels">1 or 2.</param>
/// <param name="Frames">Its length without what leads in and out.</param>
/// <param name="Skip">Frames that lead in.</param>
internal sealed record PackedSound(byte[][] Packets, int Channels, int Frames, int Skip);
