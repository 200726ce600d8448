/*
 * Plays short clips through ClipPlayer, Animator and TimelinePlayer on one object and checks where
 * it ends up and what was called. Clip makes the usual clip, which moves x and calls Listener.Hear
 * by name at its middle and its end; Run advances the host by tenths of a second. With x at ten
 * times the seconds played, a position tells the time within the clip. The listener sits on the
 * same object as the players and is added before them.
 */
namespace Engine.Tests;

/// <summary>Clips of one second that move an object from 0 to 10, watched in frames of a tenth of a second.</summary>
public sealed class AnimationTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly SceneObject m_thing = new("thing");
    private readonly Listener m_listener;

    public AnimationTests() => m_listener = m_thing.AddComponent<Listener>();

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Frames times speed gives the time. 15 frames are 1.5 seconds: Once stays at 10, Loop is
    /// halfway through its second round and PingPong halfway back, both at 5 with a second
    /// "middle". Speed 2 reaches 0.6 seconds in 3 frames. Speed -1 starts at the end and is at 0.6
    /// after 4 frames, short of the middle, so nothing is called.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Once, 1f, 15, 10f, "middle end")]
    [InlineData(WrapMode.Loop, 1f, 15, 5f, "middle end middle")]
    [InlineData(WrapMode.PingPong, 1f, 15, 5f, "middle end middle")]
    [InlineData(WrapMode.Once, 2f, 3, 6f, "middle")]
    [InlineData(WrapMode.Once, 0f, 9, 0f, "")]
    [InlineData(WrapMode.Once, -1f, 4, 6f, "")]
    public void A_clip_moves_things_and_calls_methods(WrapMode wrap, float speed, int frames, float x, string calls)
    {
        ClipPlayer player = m_thing.AddComponent<ClipPlayer>();
        player.Clips = [Clip("go", wrap)];
        player["go"].Speed = speed;
        player.Play("go");
        Run(frames);
        Assert.Equal(x, m_thing.Transform.LocalPosition.X, 2);
        Assert.Equal(calls, string.Join(' ', m_listener.Heard));
    }

    [Fact]
    public void A_faded_clip_stops_and_comes_back_whole()
    {
        ClipPlayer player = m_thing.AddComponent<ClipPlayer>();
        player.Clips = [Clip("go", WrapMode.Loop)];
        player.Play("go");
        player["go"].Fade(0, 0.5f);
        Run(2);
        // 0.2 of the 0.5 seconds have passed, so 1 - 0.4 = 0.6 is left.
        Assert.Equal(0.6f, player["go"].Weight, 3);
        Run(4);
        // A weight of 0 does not end the clip. Stop does, and it also restores the weight to 1 for
        // the next time.
        Assert.Equal((0, true), (player["go"].Weight, player.IsPlayingClip("go")));
        player.Stop("go");
        Assert.Equal((1, false), (player["go"].Weight, player.IsPlaying));
    }

    [Fact]
    public void A_clip_comes_up_over_another_one_and_stops_it()
    {
        ClipPlayer player = m_thing.AddComponent<ClipPlayer>();
        player.Clips = [Turned("low", -20), Turned("high", 20)];
        player.Play("high");
        Run(1);
        player.CrossFade("low", 0.4f);
        Run(1);
        // DeltaAngle gives the signed angle, so that 340 degrees count as -20.
        float between = Maths.DeltaAngle(0, m_thing.Transform.LocalEulerAngles.Z);
        Assert.InRange(between, -19, 19);
        Assert.True(player.IsPlayingClip("high"));
        // Five frames make 0.5 seconds, more than the fade of 0.4, after which the clip that was
        // covered must have stopped.
        Run(4);
        Assert.Equal(-20, Maths.DeltaAngle(0, m_thing.Transform.LocalEulerAngles.Z), 2);
        Assert.False(player.IsPlayingClip("high"));
        player.CrossFade("high", 0.4f);
        Run(5);
        Assert.Equal(20, Maths.DeltaAngle(0, m_thing.Transform.LocalEulerAngles.Z), 2);

        static AnimationClip Turned(string name, float degrees) => new()
        {
            Name = name,
            Length = 1,
            WrapMode = WrapMode.Loop,
            Values = [new AnimatedValue { Property = "localEulerAngles.z", Curve = AnimationCurve.Constant(degrees) }],
        };
    }

    [Fact]
    public void An_animator_follows_triggers_and_goes_on_by_itself()
    {
        Animator animator = m_thing.AddComponent<Animator>();
        animator.States = [new() { Name = "rest" }, new() { Name = "jump", Clip = Clip("jump", WrapMode.Once), Next = "rest" }];
        animator.Transitions = [new() { Trigger = "up", From = ["rest"], To = "jump" }];
        // The states were assigned after the animator had been added. Switching it off and on
        // makes it begin in the first of them.
        animator.Enabled = false;
        animator.Enabled = true;
        animator.SetTrigger("nothing");
        Assert.Equal("rest", animator.StateName);
        animator.SetTrigger("up");
        Run(5);
        animator.SetTrigger("up");                                          // no way leads from a jump
        Assert.Equal(("jump", 5f), (animator.StateName, MathF.Round(m_thing.Transform.LocalPosition.X, 2)));
        // 11 frames in all pass the end of the jump at 1 second, and Next leads to "rest". Had the
        // second trigger started the jump anew, it would be only 0.6 seconds old.
        Run(6);
        Assert.Equal("rest", animator.StateName);
    }

    [Fact]
    public void A_timeline_plays_waits_signals_and_is_skipped()
    {
        var heard = new List<string>();
        TimelinePlayer timeline = m_thing.AddComponent<TimelinePlayer>();
        timeline.Clips = [new() { Start = 0.5f, Target = m_thing, Clip = Clip("go", WrapMode.Once) }];
        timeline.Signals = [new() { Time = 0.3f }, new() { Time = 3 }];
        timeline.Signals[0].OnSignal.AddListener(() => heard.Add("first"));
        timeline.Signals[1].OnSignal.AddListener(() => heard.Add("second"));
        timeline.OnStopped.AddListener(() => heard.Add("end"));
        timeline.Play();
        Run(10);
        // The clip starts at 0.5, so after 1 second it is halfway, at 5, and only the signal at
        // 0.3 is due.
        Assert.Equal(("first", 5f), (string.Join(' ', heard), MathF.Round(m_thing.Transform.LocalPosition.X, 2)));
        timeline.Pause();
        Run(10);
        Assert.Equal(5, m_thing.Transform.LocalPosition.X, 2);
        timeline.Skip();
        // Skipping still sends the signal that was due at 3, puts the clip at its end and then
        // reports the stop, in this order.
        Assert.Equal(("first second end", 10f, false), (string.Join(' ', heard), m_thing.Transform.LocalPosition.X, timeline.IsPlaying));
    }

    private static AnimationClip Clip(string name, WrapMode wrap) => new()
    {
        Name = name,
        Length = 1,
        WrapMode = wrap,
        Values = [new() { Property = "localPosition.x", Curve = AnimationCurve.Linear(0, 0, 1, 10) }],
        Events = [new() { Time = 0.5f, Method = nameof(Listener.Hear), Argument = "middle" }, new() { Time = 1, Method = nameof(Listener.Hear), Argument = "end" }],
    };

    private void Run(int frames)
    {
        for (; frames > 0; frames--)
        {
            m_host.RunFrame(0.1);
        }
    }

    private sealed class Listener : Component
    {
        public List<string> Heard { get; } = [];

        public void Hear(string word) => Heard.Add(word);
    }
}
