namespace Engine;

/// <summary>Describes how long a routine waits. One description may serve many routines at once.</summary>
public abstract class RoutineWait;
