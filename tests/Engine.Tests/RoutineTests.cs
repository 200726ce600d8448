using System.Collections;

namespace Engine.Tests;

public sealed class RoutineTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Bearer m_bearer;
    private readonly List<string> m_events = [];

    public RoutineTests() => m_bearer = new SceneObject("bearer").AddComponent<Bearer>();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Nested_sequences_cost_no_frame_of_their_own()
    {
        m_bearer.StartRoutine(Outer());
        Assert.Equal(["outer", "inner", "after"], m_events);
        m_host.RunFrame(0.01);
        Assert.Equal("end", m_events[^1]);

        IEnumerator Outer()
        {
            m_events.Add("outer");
            yield return Inner();
            m_events.Add("after");
            yield return null;
            m_events.Add("end");
        }

        IEnumerator Inner()
        {
            m_events.Add("inner");
            yield break;
        }
    }

    [Fact]
    public void One_wait_serves_many_routines_each_from_its_own_yield()
    {
        var wait = new WaitForSeconds(0.25f);
        m_bearer.StartRoutine(Wait("first"));
        m_host.RunFrame(0.125);
        m_bearer.StartRoutine(Wait("second"));
        m_host.RunFrame(0.125);
        Assert.Equal(["first"], m_events);
        m_host.RunFrame(0.125);
        Assert.Equal(["first", "second"], m_events);

        IEnumerator Wait(string name)
        {
            yield return wait;
            m_events.Add(name);
        }
    }

    [Fact]
    public void Delayed_calls_come_once_and_not_to_what_was_switched_off_meanwhile()
    {
        Bearer other = new SceneObject("other").AddComponent<Bearer>();
        other.After(0.25f, "lost", m_events.Add);
        m_bearer.After(0.25f, "first", name =>
        {
            m_events.Add(name);
            m_bearer.After(0, "second", m_events.Add);
        });
        m_host.RunFrame(0.125);
        other.SceneObject.SetActive(false);
        other.SceneObject.SetActive(true);
        Assert.Empty(m_events);
        m_host.RunFrame(0.125);
        Assert.Equal(["first"], m_events);
        m_host.RunFrame(0.125);
        m_host.RunFrame(0.125);
        Assert.Equal(["first", "second"], m_events);
    }

    [Fact]
    public void Deactivation_ends_routines_for_good_and_disabling_does_not()
    {
        Routine counted = m_bearer.StartRoutine(Count());
        m_bearer.Enabled = false;
        m_host.RunFrame(0.01);
        Assert.Equal(2, m_events.Count);
        m_bearer.SceneObject.SetActive(false);
        m_bearer.SceneObject.SetActive(true);
        m_host.RunFrame(0.01);
        Assert.Equal(["step", "step", "closed"], m_events);
        Assert.True(counted.IsDone);
        m_bearer.StopRoutine(counted);

        IEnumerator Count()
        {
            try
            {
                while (true)
                {
                    m_events.Add("step");
                    yield return null;
                }
            }
            finally
            {
                m_events.Add("closed");
            }
        }
    }

    [Fact]
    public void A_routine_may_stop_itself_and_wait_for_another()
    {
        Routine? self = null;
        self = m_bearer.StartRoutine(StopSelf());
        Routine waiting = m_bearer.StartRoutine(WaitFor(self));
        m_host.RunFrame(0.01);
        m_host.RunFrame(0.01);
        Assert.Equal(["stopped", "waited"], m_events);
        Assert.True(waiting.IsDone);

        IEnumerator StopSelf()
        {
            yield return null;
            m_bearer.StopRoutine(self);
            m_events.Add("stopped");
            yield return null;
            m_events.Add("never");
        }

        IEnumerator WaitFor(Routine other)
        {
            yield return other;
            m_events.Add("waited");
        }
    }

    [Fact]
    public void Stopping_closes_nested_sequences_from_the_inside_and_a_failure_ends_its_routine_alone()
    {
        Routine outer = m_bearer.StartRoutine(Closing("outer", Closing("inner", null)));
        Routine failing = m_bearer.StartRoutine(Fail());
        m_bearer.StartRoutine(WaitFor(failing));
        m_bearer.StopRoutine(outer);
        Assert.Equal(["inner", "outer"], m_events);
        m_host.RunFrame(0.01);
        m_host.RunFrame(0.01);
        Assert.Equal(["inner", "outer", "went on", "again", "again"], m_events);
        Assert.IsType<InvalidOperationException>(failing.Failure);

        IEnumerator Closing(string name, IEnumerator? nested)
        {
            try
            {
                yield return nested;
            }
            finally
            {
                m_events.Add(name);
                m_bearer.StartRoutine(Again());
            }
        }

        IEnumerator Again()
        {
            yield return null;
            m_events.Add("again");
        }

        IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }

        IEnumerator WaitFor(Routine other)
        {
            yield return other;
            m_events.Add("went on");
        }
    }

    [Fact]
    public void Nothing_starts_on_an_inactive_object()
    {
        m_bearer.SceneObject.SetActive(false);
        Routine routine = m_bearer.StartRoutine(Never());
        Assert.True(routine.IsDone);
        Assert.Empty(m_events);

        IEnumerator Never()
        {
            m_events.Add("never");
            yield break;
        }
    }

    private sealed class Bearer : Component;
}
