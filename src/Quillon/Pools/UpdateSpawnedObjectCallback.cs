namespace Quillon;

/// <summary>Is told what happens to an instance; pools of their own kind may call it.</summary>
public delegate void UpdateSpawnedObjectCallback(ObjectUpdateType updateType);
