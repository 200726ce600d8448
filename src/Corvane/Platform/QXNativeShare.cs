namespace Corvane.Platform;

/// <summary>Hands something to another program. A desktop has no list of programs to choose from, so that the text goes to the clipboard.</summary>
public sealed class QXNativeShare : ISystem
{
    private readonly List<string> m_files = [];
    private string m_subject = "";
    private string m_text = "";

    public void SetSubject(string subject) => m_subject = subject;

    public void SetText(string text) => m_text = text;

    /// <summary>Adds a file, and tells whether it can be read.</summary>
    public bool TryAddFile(string path)
    {
        if (!File.Exists(path))
        {
            QXOutput.LogError($"File does not exist at path or permission denied: {path}");
            return false;
        }
        m_files.Add(path);
        return true;
    }

    /// <summary>Shares what was set; it is shared again the next time unless it is cleared.</summary>
    public void Share(bool clearData)
    {
        if (m_files.Count == 0 && m_subject.Length == 0 && m_text.Length == 0)
        {
            QXOutput.LogError("Share Error: attempting to share nothing!");
            return;
        }
        Application.Clipboard = m_text;
        if (clearData)
        {
            m_files.Clear();
            (m_subject, m_text) = ("", "");
        }
    }
}
