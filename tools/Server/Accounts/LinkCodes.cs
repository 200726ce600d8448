using System.Security.Cryptography;

namespace Server.Accounts;

/// <summary>Codes by which another device joins an account. Each works once, and not for long.</summary>
internal sealed class LinkCodes(GameClock clock)
{
    private const long Lifetime = 10 * 60_000;

    /// <summary>Without signs that are taken for others.</summary>
    private const string Signs = "abcdefghjkmnpqrstuvwxyz23456789";

    private readonly Lock m_lock = new();
    private readonly Dictionary<string, (long AccountId, long End)> m_codes = [];

    /// <summary>Makes a code for an account. The one that it had before is worth nothing any more.</summary>
    public (string Code, long End) Issue(long accountId, int length)
    {
        lock (m_lock)
        {
            string code = RandomNumberGenerator.GetString(Signs, length);
            foreach (string old in m_codes.Where(one => one.Value.AccountId == accountId || one.Value.End <= clock.Now).Select(one => one.Key).ToArray())
            {
                m_codes.Remove(old);
            }
            m_codes[code] = (accountId, clock.Now + Lifetime);
            return (code, m_codes[code].End);
        }
    }

    /// <summary>Uses a code up and tells whose it was; 0 if it is not good.</summary>
    public long Redeem(string? code)
    {
        lock (m_lock)
        {
            return m_codes.Remove(code ?? "", out (long AccountId, long End) found) && found.End > clock.Now ? found.AccountId : 0;
        }
    }
}
