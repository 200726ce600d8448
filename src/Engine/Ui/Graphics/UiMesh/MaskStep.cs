namespace Engine;

/// <summary>What drawing some triangles has to do with the mask: they are seen through it, or around it, or they widen or end it.</summary>
internal enum MaskStep { None, Around, Enter, Leave }
