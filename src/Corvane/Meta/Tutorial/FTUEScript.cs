using Corvane.Data.Progress;
using Tarvo.Enums;

namespace Corvane.Meta.Tutorial;

/// <summary>Leads the player through the stages of one phase, and ends with it.</summary>
public abstract class FTUEScript : Component
{
    /// <summary>Begins with the first stage. A phase without stages is over at once.</summary>
    public abstract void Initialise(FTUEPhase phase, IReadOnlyList<FTUEStageDefinition> stages);

    /// <summary>Goes on with another stage, whatever the player was asked for; nothing when there is none of that name.</summary>
    public abstract void SetStage(string stage);

    /// <summary>Lets go of all that it listens to, or has changed.</summary>
    public abstract void CleanUp();
}
