namespace Corvane.Meta;

/// <summary>Lets a service compare what it watches before and after an update of the player's state, however many changes of it the update brings.</summary>
/// <param name="before">Notes how things are.</param>
/// <param name="after">Looks at what has become of them.</param>
internal sealed class UpdateWatch(Action before, Action after)
{
    private bool m_hasBegun;

    /// <summary>Something of it is about to change.</summary>
    public void Begin()
    {
        if (!m_hasBegun)
        {
            m_hasBegun = true;
            before();
        }
    }

    /// <summary>The whole update has had its effect.</summary>
    public void End()
    {
        if (m_hasBegun)
        {
            m_hasBegun = false;
            after();
        }
    }
}
