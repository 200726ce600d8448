using System.Collections;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Meta.Tutorial;
using Corvane.Platform.Metrics;
using Corvane.Race;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Tutorial;

/// <summary>
/// Plays the script of one phase: command after command, of which some wait for the player. Whatever a command that waits has begun ends
/// with it, however it ends. While its object is inactive everything stands still and goes on where it was.
/// </summary>
public sealed partial class FTUECommandProcessor : FTUEScript
{
    /// <summary>The name of a stage of which nobody keeps count.</summary>
    private const string NoFTUEStage = "None";

    /// <summary>A script that leads round in a circle without waiting gives way to the next frame.</summary>
    private const int MostCommandsAtOnce = 100;

    private readonly LessonView m_view = null!;

    /// <summary>The speed of time in the race over the real seconds in which a lesson stops it, and lets it go on.</summary>
    private readonly AnimationCurve m_pauseRaceCurve = new();
    private readonly AnimationCurve m_resumeRaceCurve = new();

    /// <summary>Developers are told on a page why a script has failed; players are not, and go on.</summary>
    private readonly bool m_showDebug;

    private FTUEPhase m_phase;
    private IReadOnlyList<FTUEStageDefinition> m_stages = [];
    private int m_stage;
    private int m_command = -1;

    /// <summary>The command that waits, or null.</summary>
    private IEnumerator? m_step;

    /// <summary>What lies over the controls that the player may press.</summary>
    private readonly List<Selectable> m_areas = [];

    /// <summary>Real seconds until the next command; below zero it comes in the same frame.</summary>
    private float m_delay = -1;
    private bool m_skipNextStep;
    private bool m_isSkipping;

    /// <summary>All has been said; only the server has to take note of it.</summary>
    private bool m_isEnding;
    private bool m_isOver;
    private bool m_isRacePaused;
    private bool m_holdsRace;

    /// <summary>What the player sees of the lesson.</summary>
    public LessonView View => m_view;

    /// <summary>Whether the lesson is in force: no page and no pause lies over it.</summary>
    public bool IsSeen => !m_isRacePaused && SceneObject.ActiveInHierarchy;

    private FTUEStageDefinition Stage => m_stages[m_stage];

    public override void Initialise(FTUEPhase phase, IReadOnlyList<FTUEStageDefinition> stages)
    {
        (m_phase, m_stages) = (phase, stages);
        m_view.Reset();
        Run();
    }

    public override void SetStage(string stage)
    {
        int index = m_stages.ToList().FindIndex(one => one.Stage == stage);
        if (index < 0)
        {
            return;
        }
        EndStep();
        m_view.Unlight();
        (m_stage, m_command, m_delay, m_skipNextStep) = (index, -1, 0, false);
    }

    public override void CleanUp()
    {
        m_isOver = true;
        EndStep();
        m_view.Reset();
        ReleaseRace();
    }

    /// <summary>Ends the whole phase: what is still to be done is done, and nobody is asked for anything any more.</summary>
    public void OnFTUESkip()
    {
        if (!m_isSkipping && !m_isOver)
        {
            m_isSkipping = true;
            m_view.Reset();
        }
    }

    /// <summary>Leaves out the next command, or not.</summary>
    public void SkipNextStep(bool isMeant = true) => m_skipNextStep = isMeant;

    /// <summary>Has the next command come later, or with less than zero in the same frame.</summary>
    public void SetDelay(float seconds) => m_delay = seconds;

    /// <summary>Whoever is to press something is led to nothing else.</summary>
    /// <param name="area">What lies over it; null once all may be pressed again.</param>
    public void LeadOnlyTo(QXButton? area)
    {
        if (area == null)
        {
            m_areas.Clear();
        }
        else
        {
            m_areas.Add(area);
        }
        LeadKeys();
        if (area != null)
        {
            QXSelectableController.Instance?.SelectThis(area);
        }
    }

    /// <summary>Lets time in the race come to a stop; whatever pauses the race meanwhile does not let it go on.</summary>
    public void HoldRace()
    {
        if (!RaceScene.IsOn)
        {
            ShowErrorPopup("there is no race to stop");
            return;
        }
        m_holdsRace = true;
        RaceScene.Racers.HoldForLesson(m_pauseRaceCurve);
    }

    /// <summary>A script that cannot go on keeps nobody from playing: its phase is over. Only developers are told why.</summary>
    public void ShowErrorPopup(string error)
    {
        QXOutput.LogError($"The tutorial cannot go on in {m_phase}, {Stage.Stage}: {error}");
        CompletePhase();
        if (m_showDebug)
        {
            Dialogs.Ask(new DialogGeneralInformationParameters
            {
                m_title = StringTable.GetString("TITLE_ERROR_GENERIC"),
                m_informationLabel = error,
                m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
            });
        }
    }

    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnGamePause, this);
        QXEventDispatch.RegisterInterest(EventNames.OnGameUnpause, this);
    }

    /// <summary>A page that the lesson waits for is led through as ever.</summary>
    protected override void OnDisable() => QXSelectableController.Instance?.OverrideList = null;

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        m_view.SetShown(!m_isRacePaused);
        LeadKeys();
        if (!m_isRacePaused)
        {
            m_delay -= m_step is null ? Time.UnscaledDelta : 0;
            Run();
        }
    }

    /// <summary>What follows a command that has failed may wait for it in vain, with the race held.</summary>
    private void Run()
    {
        try
        {
            RunCommands();
        }
        catch (Exception failure) when (!m_isEnding)
        {
            QXOutput.LogException(failure, this);
            ShowErrorPopup(failure.Message);
        }
    }

    private void RunCommands()
    {
        if (m_isEnding)
        {
            CompletePhase();
        }
        for (int commands = 0; !m_isEnding && !m_isOver && commands < MostCommandsAtOnce; commands++)
        {
            if (m_step is { } step)
            {
                if (step.MoveNext() && !m_isSkipping)
                {
                    return;
                }
                EndStep(step);
            }
            if (m_isOver || m_isEnding || (m_delay >= 0 && !m_isSkipping))
            {
                return;
            }
            Begin();
        }
    }

    private void Begin()
    {
        m_command += m_skipNextStep ? 2 : 1;
        m_skipNextStep = false;
        if (m_stage >= m_stages.Count || m_command >= Stage.Commands.Count)
        {
            CompletePhase();
            return;
        }
        FTUECommandDefinition command = Stage.Commands[m_command];
        m_view.ShowSkip(command.EnableSkip && !m_isSkipping);
        if (!s_commands.TryGetValue(command.Type, out Command? known))
        {
            QXOutput.LogError($"Unhandled FTUECommandType: {command.Type}");
            m_delay = 0;
            return;
        }
        m_delay = known.IsInstant ? 0 : command.DurationSeconds;
        if (!known.AsksPlayer || !m_isSkipping)
        {
            m_step = known.Begin(this, command);
        }
    }

    /// <summary>Ends a command that waits, unless another one has taken its place.</summary>
    private void EndStep(IEnumerator step)
    {
        if (ReferenceEquals(step, m_step))
        {
            EndStep();
        }
    }

    private void EndStep()
    {
        IEnumerator? step = m_step;
        m_step = null;
        (step as IDisposable)?.Dispose();
    }

    private void CompleteStage()
    {
        Count(Stage.Stage);
        (m_stage, m_command) = (m_stage + 1, -1);
    }

    private void GoToStage(string stage)
    {
        Count(Stage.Stage);
        SetStage(stage);
    }

    /// <summary>Ends the phase as soon as the server has taken note of the one before. Whoever skips the first race does not drive it to its end.</summary>
    private void CompletePhase()
    {
        FTUEManager tutorial = FTUEManager.Instance!;
        if (!m_isEnding)
        {
            m_isEnding = true;
            m_view.Reset();
            ReleaseRace();
            if (m_isSkipping && m_phase == FTUEPhase.FirstRace)
            {
                GameFlow.Instance!.LeaveRace();
            }
        }
        if (!tutorial.WaitingForServerResponse && !tutorial.TrySetCompletePhase(m_phase, forceSkip: false, onCompletion: null))
        {
            tutorial.ExitCurrentPhase();
        }
    }

    private void ReleaseRace()
    {
        if (m_holdsRace)
        {
            m_holdsRace = false;
            RaceCharactersManager.Instance?.EndLesson(m_resumeRaceCurve);
        }
    }

    /// <summary>Tells how far players come.</summary>
    private void Count(string stage)
    {
        if (stage != NoFTUEStage)
        {
            MetricsCollector.Collect(new MetricsEvent.FTUE(m_phase.GetString(), stage));
        }
    }

    private void LeadKeys() => QXSelectableController.Instance?.OverrideList = m_areas.Count > 0 || FTUEManager.Instance!.IsNavigationBlockedByFTUE() ? m_areas : null;

    private void Event_OnGamePause() => m_isRacePaused = true;

    /// <summary>The player has been counted in.</summary>
    private void Event_OnGameUnpause() => m_isRacePaused = false;
}
