using System.Reflection;
using System.Xml.Linq;
using ClientDataApi;
using Corvane.Data.Progress;
using Corvane.Meta.Tutorial;
using Corvane.Screens.Flow;
using Corvane.Screens.Tutorial;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What the commands of lessons do that the first race does not need.</summary>
public sealed class LessonScriptTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);
    private readonly List<string> m_told = [];

    public LessonScriptTests()
    {
        Log.ToConsole = false;
        FTUEManager.Instance!.OnFTUEAction += m_told.Add;
    }

    public void Dispose()
    {
        Log.ToConsole = true;
        m_game.Dispose();
    }

    [Theory]
    [InlineData(FTUECommandType.PressUIButton, "Wanted", true)]
    [InlineData(FTUECommandType.PressUIButtonCTA, "Wanted", true)]
    [InlineData(FTUECommandType.PressAnyUIButton, "Elsewhere,Wanted", true)]
    [InlineData(FTUECommandType.PressUIButtonFake, "Wanted", false)]
    public void A_lesson_leads_to_one_button_and_goes_on_once_it_is_pressed(FTUECommandType command, string element, bool isReal)
    {
        new SceneReader("test", _ => null).Read(XElement.Parse("""
            <Scene>
              <Object name="page"><Canvas/>
                <Object name="wanted" rect="centre 200x100 0,200"><ElementIdentifier ID="Wanted"/><Touchable/><QXButton/></Object>
                <Object name="other" rect="centre 200x100 0,-200"><Touchable/><QXButton/></Object>
              </Object>
            </Scene>
            """, LoadOptions.SetLineInfo));
        int pressed = 0;
        Scenes.All.SelectMany(scene => scene.Roots).First(root => root.Name == "page").Transform.Find("wanted")!.GetComponent<QXButton>()!.OnClick.AddListener(() => pressed++);
        Play(Stage("One", (command, element), (FTUECommandType.FireFTUEAction, "Pressed")));
        m_game.Frames(20);
        m_game.Press(KeyCode.DownArrow);                                    // leads nowhere else
        Assert.DoesNotContain("Pressed", m_told);
        m_game.Press(KeyCode.Return);
        m_game.Frames(20);
        Assert.Equal(isReal ? 1 : 0, pressed);
        Assert.Contains("Pressed", m_told);
        Assert.Null(QXSelectableController.Instance!.OverrideList);
    }

    [Fact]
    public void Lessons_wait_for_readers_and_for_pages_and_know_whether_there_is_a_server()
    {
        Play(Stage(
            "One",
            (FTUECommandType.ShowStaticPUD, ""), (FTUECommandType.WaitForFTUEAction, "TapToContinue"), (FTUECommandType.FireFTUEAction, "Read"),
            (FTUECommandType.SkipNextStepIfOffline, ""), (FTUECommandType.FireFTUEAction, "Online"),
            (FTUECommandType.SkipNextStepIfOnline, ""), (FTUECommandType.FireFTUEAction, "Offline"),
            (FTUECommandType.WaitForUIPageClose, "settings"), (FTUECommandType.FireFTUEAction, "Closed")));
        m_game.Frames(20);
        Assert.Empty(m_told);
        m_game.Press(KeyCode.Return);
        m_game.Frames(20);
        Assert.Equal(["FTUEButtonPressed", "Read", "Offline"], m_told);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(60);
        Assert.Equal(3, m_told.Count);
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);
        Assert.Equal("Closed", m_told[^1]);
    }

    [Theory]
    [InlineData(FTUEPhase.FirstLeagueRace, true)]
    [InlineData(FTUEPhase.SecondLeagueRace, false)]
    public void A_question_takes_a_lesson_away_or_only_lies_over_it(FTUEPhase phase, bool waits)
    {
        FTUEManager.Instance!.AttemptPhase(phase);
        Dialogs.Ask(new DialogGeneralInformationParameters { m_positiveButtonLabel = "Yes" });
        m_game.Frames(60);
        Assert.Equal(waits, FTUEManager.Instance.IsPaused());
    }

    /// <summary>What the stage before was waiting for must not carry the new one along.</summary>
    [Fact]
    public void A_stage_that_is_left_has_no_say_in_the_next()
    {
        FTUEScript script = Play(
            Stage("One", (FTUECommandType.WaitForFTUEAction, "First"), (FTUECommandType.FireFTUEAction, "Wrong")),
            Stage("Two", (FTUECommandType.WaitForFTUEAction, "Second"), (FTUECommandType.FireFTUEAction, "Right")));
        m_game.Frames(5);
        script.SetStage("Two");
        m_game.Frames(5);
        FTUEManager.Instance!.FireFTUEAction("First");
        m_game.Frames(5);
        Assert.Equal(["First"], m_told);
        FTUEManager.Instance.FireFTUEAction("Second");
        m_game.Frames(5);
        Assert.Equal(["First", "Second", "Right"], m_told);
    }

    [Fact]
    public void Whoever_has_done_a_phase_has_done_the_one_in_its_place()
    {
        FTUEManager tutorial = FTUEManager.Instance!;
        ((FieldInfo)ComponentTypes.FindMember(typeof(FTUEManager), "m_ftuePhaseMigrationData")!)
            .SetValue(tutorial, (FTUEPhaseMigrationData[])[Data(FTUEPhase.GlimletShop, FTUEPhase.SecondLeagueRace), Data(FTUEPhase.FirstLeagueRace, FTUEPhase.FirstLeagueRace260)]);
        Assert.False(tutorial.IsPhaseComplete(FTUEPhase.SecondLeagueRace));
        bool isDone = false;
        typeof(FTUEManager).GetMethod("MigrateTutorialPhases", BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(tutorial, [(Action)(() => isDone = true)]);
        m_game.Frames(60);
        Assert.Equal((true, true, false), (isDone, tutorial.IsPhaseComplete(FTUEPhase.SecondLeagueRace), tutorial.IsPhaseComplete(FTUEPhase.FirstLeagueRace260)));

        static FTUEPhaseMigrationData Data(FTUEPhase old, FTUEPhase next)
        {
            var data = new FTUEPhaseMigrationData();
            ((FieldInfo)ComponentTypes.FindMember(typeof(FTUEPhaseMigrationData), "m_deprecatedPhases")!).SetValue(data, (FTUEPhase[])[old]);
            ((FieldInfo)ComponentTypes.FindMember(typeof(FTUEPhaseMigrationData), "m_migratedPhase")!).SetValue(data, next);
            return data;
        }
    }

    private static FTUEStageDefinition Stage(string name, params (FTUECommandType Command, string Element)[] commands) => new(new FTUEStage
    {
        Stage = name,
        Commands = [.. commands.Select(command => new FTUECommand { Command = command.Command, SceneElementName = command.Element })],
    });

    private static FTUEScript Play(params FTUEStageDefinition[] stages)
    {
        FTUEScript script = EngineObject.Instantiate(Engine.Resources.Load<SceneObject>("tutorial")!, Scenes.Find("s_gui")!.Roots[0].Transform).GetComponent<FTUECommandProcessor>()!;
        script.Initialise(FTUEPhase.None, stages);
        return script;
    }
}
