namespace Engine;

/// <summary>What drawing some triangles does to the mask: they are seen through it, or widen or end it.</summary>
internal enum MaskStep { None, Enter, Leave }
