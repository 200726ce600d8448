using System.Collections;

namespace Quillon.Tests;

/// <summary>When the ready-made waits act, in frames of 20 ms.</summary>
public sealed class RoutineUtilsTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly List<int> m_frames = [];
    private int m_frame;

    public RoutineUtilsTests()
    {
        ProcessManager.ForceReset();
        new SceneObject("host").AddComponent<RoutineUtils>();
        m_host.RunFrame(0.0201);
    }

    public static TheoryData<Action<Action>, int[]> Waits => new()
    {
        { RoutineUtils.OnFrameEnd, [1] },
        { RoutineUtils.OnNextFrame, [1] },
        { act => RoutineUtils.WaitForUI(act), [2] },
        { act => RoutineUtils.WaitNumberOfFrames(act, 0), [0] },
        { act => RoutineUtils.Delay(act, 0.05f), [3] },
        { RoutineUtils.OnNextFixedUpdate, [1] },
        { act => RoutineUtils.Interval(act, 0.04f), [0, 2, 4, 6] },
        { act => RoutineUtils.Predicate(act, () => false), [] },
        { act => RoutineUtils.OnPredicateActive(act, () => true), [0] },
        { act => RoutineUtils.PredicateActiveInterval(() => Time.FrameNumber < 3, act, () => Time.FrameNumber < 7, 0.04f), [4] },
        { act => RoutineUtils.RunRoutine(Then(RoutineUtils.WaitForSeconds(0.05f), act)), [3] },
    };

    public void Dispose() => m_host.Dispose();

    [Theory]
    [MemberData(nameof(Waits))]
    public void Actions_come_when_they_should(Action<Action> wait, int[] frames)
    {
        wait(() => m_frames.Add(m_frame));
        for (m_frame = 1; m_frame <= 6; m_frame++)
        {
            m_host.RunFrame(0.0201);
        }
        Assert.Equal(frames, m_frames);
    }

    [Fact]
    public void What_is_asked_for_in_a_fixed_step_comes_after_the_next_one()
    {
        RoutineUtils.OnFixedUpdate(() => RoutineUtils.OnNextFixedUpdate(() => m_frames.Add(m_frame)));
        for (m_frame = 1; m_frame <= 4; m_frame++)
        {
            m_host.RunFrame(0.0201);
        }
        Assert.Equal([3], m_frames);
    }

    private static IEnumerator Then(IEnumerator wait, Action act)
    {
        yield return wait;
        act();
    }
}
