using System.Numerics;
using Tarvo.Enums;

namespace Quillon.Tests;

public sealed class TimeMachineTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Buttons m_buttons = new();
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;

    public TimeMachineTests()
    {
        ComponentTypes.Register(typeof(TimeMachineTrack).Assembly);
        TimeMachineBehaviour.Inputs = m_buttons;
        Directory.CreateDirectory(Path.Combine(m_folder, "scenes"));
        Directory.CreateDirectory(Path.Combine(m_folder, "templates"));
    }

    public void Dispose()
    {
        m_host.Dispose();
        TimeMachineBehaviour.Inputs = null;
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void A_section_repeats_until_the_player_presses_a_button()
    {
        TimelinePlayer player = Play("""
            <TimeMachineClip start="0.45" duration="0.5"><Behaviour action="Marker" markerLabel="wait"/></TimeMachineClip>
            <TimeMachineClip start="3" duration="0.1"><Behaviour action="Marker" markerLabel="wait"/></TimeMachineClip>
            <TimeMachineClip start="0.45" duration="0.5"><Behaviour action="JumpToEnd" condition="Input" conditionInputs="Submit" markerLabel="out"/></TimeMachineClip>
            <TimeMachineClip start="0.85" duration="0.1"><Behaviour action="JumpToMarker" markerToJumpTo="wait"/></TimeMachineClip>
            """);
        m_buttons.Press();
        Run(player, 30);
        Assert.InRange(player.PlayTime, 0.4f, 0.95f);
        m_buttons.Press();
        Run(player, 1);
        Assert.Equal(0.95f, player.PlayTime, 3);
        Run(player, 1);
        Assert.Null(m_buttons.Pressed);
        Assert.Equal(["● wait", "● wait", "↩ ->: out", "↩\uFE0E ●:wait"], ((TimeMachineTrack)player.Tracks[0]).Clips.Select(clip => clip.DisplayName));
        Run(player, 30);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void Skipping_goes_past_every_jump()
    {
        TimelinePlayer player = Play("""<TimeMachineClip start="1" duration="1"><Behaviour action="JumpToTime" timeToJumpTo="0.5"/></TimeMachineClip>""");
        Run(player, 40);
        Assert.True(player.IsPlaying);
        player.Skip();
        Assert.False(player.IsPlaying);
    }

    private TimelinePlayer Play(string clips)
    {
        File.WriteAllText(Path.Combine(m_folder, "scenes", "intro.xml"), $"""
            <Scene><Object name="intro"><TimelinePlayer playOnEnable="true"><Tracks><TimeMachineTrack><Clips>{clips}</Clips></TimeMachineTrack></Tracks></TimelinePlayer></Object></Scene>
            """);
        Scenes.Source = new SceneFolder(m_folder);
        return (TimelinePlayer)Scenes.Load("intro").Roots[0].Components.First(component => component is TimelinePlayer);
    }

    private void Run(TimelinePlayer player, int frames)
    {
        for (; frames > 0 && player.IsPlaying; frames--)
        {
            m_host.RunFrame(0.1);
        }
    }

    /// <summary>One button, pressed as devices do it: within a frame, before the timelines run.</summary>
    private sealed class Buttons : ITimelineInputs
    {
        public Action<float>? Pressed { get; private set; }

        public void Press() => GameHost.Current!.On(FrameStep.Events, PressOnce());

        public void Subscribe(GameInput input, Action<Vector2> onPlace, Action<float> onDown) => Pressed += onDown;

        public void Unsubscribe(GameInput input, Action<Vector2> onPlace, Action<float> onDown) => Pressed -= onDown;

        private Action PressOnce()
        {
            bool done = false;
            return () =>
            {
                if (!done)
                {
                    done = true;
                    Pressed?.Invoke(1);
                }
            };
        }
    }
}
