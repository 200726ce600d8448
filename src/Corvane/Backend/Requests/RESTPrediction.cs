namespace Corvane.Backend.Requests;

/// <summary>Tells what the player has asked for and the server has not confirmed yet, so that the screen can show it already.</summary>
public static class RESTPrediction
{
    /// <summary>Comes when a request that changes something is sent, and when it is answered.</summary>
    public static FastAction? OnChanged { get; set; }

    /// <summary>The records of one kind, in the order in which they will be answered.</summary>
    public static IEnumerable<M> GetAllPredictionObjectsByType<M>() where M : PredicitionData => RESTQueue.Predictions.OfType<M>();

    /// <summary>The record of the latest such request, or null.</summary>
    public static M? GetLastObjectByType<M>() where M : PredicitionData => GetAllPredictionObjectsByType<M>().LastOrDefault();

    /// <summary>What a request will change if it succeeds.</summary>
    public abstract class PredicitionData;
}
