namespace Quillon.Graphs;

/// <summary>What has set an update off.</summary>
public enum GraphUpdateType { Update, FixedUpdate, LateUpdate, InitialiseUser, Manual }
