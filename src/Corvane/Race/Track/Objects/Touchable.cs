namespace Corvane.Race.Track;

/// <summary>Something on the track that racers drive through; the racer's collision controller decides what happens then.</summary>
public abstract class Touchable : Component;
