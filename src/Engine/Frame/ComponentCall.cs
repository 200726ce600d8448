namespace Engine;

/// <summary>The engine's own calls into a component.</summary>
internal enum ComponentCall { Awake, OnEnable, Start, FixedUpdate, Update, LateUpdate, OnDisable, OnDestroy, OnApplicationQuit }
