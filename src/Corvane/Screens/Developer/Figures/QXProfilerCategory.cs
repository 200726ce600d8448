namespace Corvane.Screens.Developer;

/// <summary>What a group of figures is about.</summary>
public enum QXProfilerCategory { Memory, Input, Vr, Loading, Network, Lighting, Particles, Video, Audio, Ai, Animation, Physics, Gui, Scripts, Render, VirtualTexturing, Internal }
