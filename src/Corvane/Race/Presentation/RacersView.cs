using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Shows something of every racer, from the moment on in which all are there.</summary>
public abstract class RacersView : Component
{
    /// <summary>Sees all racers. It comes each time the view is switched on, and again with a new field.</summary>
    protected abstract void SetUp(RaceCharactersManager racers);

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.CharacterLoadingComplete, this);
        if (CharacterLoader.Instance.OrNull() is { CharacterLoadingComplete: true })
        {
            Event_CharacterLoadingComplete();
        }
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    protected void Event_CharacterLoadingComplete() => SetUp(RaceScene.Racers);
}
