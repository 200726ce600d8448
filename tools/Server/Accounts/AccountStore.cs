using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Accounts;

/// <summary>All accounts of this server, in memory and on disk.</summary>
internal sealed class AccountStore
{
    /// <summary>More devices than anybody plays on.</summary>
    private const int MostGameIds = 20;

    /// <summary>More accounts make room for new ones: those go in which nothing has ever happened, the longest unused first.</summary>
    private const int MostAccounts = 2000;

    /// <summary>Who is silent for so many milliseconds has left, and does not only read the terms.</summary>
    private const long Silence = 10 * 60_000;

    private readonly string m_folder;
    private readonly ConcurrentDictionary<long, Account> m_accounts = [];

    public AccountStore(string folder)
    {
        m_folder = Directory.CreateDirectory(Path.Combine(folder, "accounts")).FullName;
        AccountFile.DropDeleted(m_folder);
        foreach (long id in AccountFile.FindAll(m_folder))
        {
            if (new AccountFile(m_folder, id).Read() is { } account)
            {
                m_accounts[id] = account;
                if (account.GameId is { } written)
                {
                    account.GameIdDigests.Add(Digest(written));
                    account.GameId = null;
                }
            }
        }
    }

    /// <summary>Comes with an account that is about to be deleted, so that whoever keeps anything else of it deletes that, too.</summary>
    public event Action<Account>? Deleting;

    public IEnumerable<Account> All => m_accounts.Values;

    /// <summary>Whether accounts were lost by damage, so that somebody may come for one of them.</summary>
    public bool HasLost => AccountFile.HasLost(m_folder);

    public Account? Find(long id) => m_accounts.GetValueOrDefault(id);

    public Account? FindByGameId(string? gameId) =>
        string.IsNullOrEmpty(gameId) || Digest(gameId) is not { } digest ? null : All.FirstOrDefault(account => account.GameIdDigests.Exists(kept => IsSame(kept, digest)));

    public Account? FindByDevice(DeviceAccount? device) => device is null ? null : All.FirstOrDefault(account => account.DeviceAccounts.Contains(device));

    public Account? FindByToken(string? token) =>
        string.IsNullOrEmpty(token) || Digest(token) is not { } digest ? null : All.FirstOrDefault(account => account.TokenDigest is { } kept && IsSame(kept, digest));

    /// <summary>Whether a token was good until its player logged in once more.</summary>
    public bool HasMoved(string? token) => !string.IsNullOrEmpty(token) && Digest(token) is var digest && All.Any(account => account.FormerTokenDigest is { } former && IsSame(former, digest));

    /// <summary>Whether there can be one more account, which may cost one that nobody uses.</summary>
    public bool MakeRoom(long now)
    {
        if (m_accounts.Count < MostAccounts)
        {
            return true;
        }
        Account? unused = All.Where(one => one.IsUntouched && LastSeen(one) < now - Silence).MinBy(LastSeen);
        if (unused is not null)
        {
            Delete(unused);
        }
        return unused is not null;

        static long LastSeen(Account account) => Math.Max(account.LastCall, account.State.LastLoginTime);
    }

    public Account Add(PlayerState state, long now)
    {
        do
        {
            state.AccountId = RandomNumberGenerator.GetInt32(1, int.MaxValue);
        }
        while (m_accounts.ContainsKey(state.AccountId));
        var account = new Account { State = state, Created = now, IsUntouched = true };
        m_accounts[account.Id] = account;
        return account;
    }

    /// <summary>A text that nobody can guess.</summary>
    public static string MakeSecret() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    /// <summary>A new secret by which a device finds the account again. It is kept nowhere but there.</summary>
    public static string MakeGameId(Account account)
    {
        string gameId = MakeSecret();
        account.GameIdDigests = [.. account.GameIdDigests.TakeLast(MostGameIds - 1), Digest(gameId)];
        return gameId;
    }

    /// <summary>A new token for an account; the one before is worth nothing any more.</summary>
    public static string MakeToken(Account account)
    {
        string token = MakeSecret();
        (account.FormerTokenDigest, account.TokenDigest) = (account.TokenDigest, Digest(token));
        return token;
    }

    /// <summary>Lets a device lead to a player, and to nobody else any more. This must not happen twice at a time.</summary>
    public async Task Tie(DeviceAccount device, Account player)
    {
        foreach (Account account in All.Where(one => one.DeviceAccounts.Contains(device) != (one == player)))
        {
            using (await account.Turn.Take())
            {
                if (account == player)
                {
                    account.DeviceAccounts.Add(device);
                }
                else
                {
                    account.DeviceAccounts.Remove(device);
                }
                Save(account);
            }
        }
    }

    /// <summary>
    /// Returns when the account is safe on disk; false when that does not work. What is in memory counts all the same, and is written later. An account that was deleted
    /// meanwhile stays so.
    /// </summary>
    public bool Save(Account account)
    {
        account.Settled = AccountFile.Describe(account);
        return Write(account);
    }

    /// <summary>The same, but what cannot be written does not count: the account is as it was.</summary>
    public bool SaveOrUndo(Account account)
    {
        byte[] before = account.Settled;
        if (Save(account))
        {
            return true;
        }
        account.TakeBack(AccountFile.Restore(before));
        account.Settled = before;
        return false;
    }

    /// <summary>Writes what could not be written before.</summary>
    public async Task SaveLate()
    {
        foreach (Account account in All.Where(one => one.Saved != one.Settled))
        {
            using (await account.Turn.Take())
            {
                if (!Write(account))
                {
                    return;                                                 // the disk is still full
                }
            }
        }
    }

    /// <summary>Deletes all that this server keeps of an account, for good.</summary>
    /// <exception cref="IOException">Something of it cannot be deleted. The account is still there.</exception>
    public void Delete(Account account)
    {
        Deleting?.Invoke(account);
        new AccountFile(m_folder, account.Id).Delete();
        m_accounts.TryRemove(account.Id, out _);
    }

    private bool Write(Account account)
    {
        if (!m_accounts.ContainsKey(account.Id) || account.Saved.AsSpan().SequenceEqual(account.Settled))
        {
            account.Saved = account.Settled;
            return true;
        }
        try
        {
            new AccountFile(m_folder, account.Id).Write(account.Settled);
            account.Saved = account.Settled;
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The account {account.Id} cannot be written: {failure.Message}");
            return false;
        }
    }

    private static string Digest(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));

    private static bool IsSame(string one, string other) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(one), Encoding.UTF8.GetBytes(other));
}
