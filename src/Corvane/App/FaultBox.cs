using Corvane.Platform;

namespace Corvane.App;

/// <summary>Why the game cannot go on. Who has clicked on it sees no terminal: a box tells them as well. Opened before everything else, it comes when all that is closed.</summary>
public sealed class FaultBox : IDisposable
{
    private string? m_fault;
    private bool m_isSkipped, m_isOpen;

    /// <summary>Says it in the terminal at once, and gives the code with which the program ends.</summary>
    public int Tell(string fault)
    {
        Console.Error.WriteLine(fault);
        m_fault = fault;
        return 1;
    }

    /// <summary>The same for whatever has failed. Only the terminal says where in the program that was, since players can do nothing with it.</summary>
    public int Tell(Exception failure)
    {
        if (failure is DamagedContentException)
        {
            return Tell(failure.Message);
        }
        Console.Error.WriteLine(failure.StackTrace);
        return Tell($"The game cannot go on. {failure.Message}");
    }

    /// <summary>Who ends the program from outside reads nothing any more. Tells whether that keeps the box away; if it is open already, nothing is left to be saved.</summary>
    public bool Skip()
    {
        m_isSkipped = true;
        return !m_isOpen;
    }

    public void Dispose()
    {
        if (m_fault is not null && !m_isSkipped)
        {
            m_isOpen = true;
            Notices.ShowFault(m_fault);
        }
    }
}
