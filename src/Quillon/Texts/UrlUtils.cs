namespace Quillon.Texts;

public static class UrlUtils
{
    /// <summary>An address with what may not stand in one escaped. Where spaces stand as such, a plus sign before the query means itself.</summary>
    public static string GetEscaped(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? address) || url.StartsWith('/'))
        {
            return url;
        }
        string escaped = address.AbsoluteUri;
        int query = escaped.IndexOf('?', StringComparison.Ordinal) is >= 0 and var found ? found : escaped.Length;
        return url.Contains(' ', StringComparison.Ordinal) ? escaped[..query].Replace("+", "%2B", StringComparison.Ordinal) + escaped[query..] : escaped;
    }
}
