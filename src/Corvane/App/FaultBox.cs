namespace Corvane.App;

/// <summary>Why the game cannot go on. Who has clicked on it sees no terminal: a box tells them as well. Opened before everything else, it comes when all that is closed.</summary>
public sealed class FaultBox : IDisposable
{
    private string? m_fault;

    /// <summary>Says it in the terminal at once, and gives the code with which the program ends.</summary>
    public int Tell(string fault)
    {
        Console.Error.WriteLine(fault);
        m_fault = fault;
        return 1;
    }

    public void Dispose()
    {
        if (m_fault is not null)
        {
            Notices.ShowFault(m_fault);
        }
    }
}
