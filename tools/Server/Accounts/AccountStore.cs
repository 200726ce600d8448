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

    private readonly string m_folder;
    private readonly ConcurrentDictionary<long, Account> m_accounts = [];

    public AccountStore(string folder)
    {
        m_folder = Directory.CreateDirectory(Path.Combine(folder, "accounts")).FullName;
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

    public IEnumerable<Account> All => m_accounts.Values;

    public Account? Find(long id) => m_accounts.GetValueOrDefault(id);

    public Account? FindByGameId(string? gameId) =>
        string.IsNullOrEmpty(gameId) || Digest(gameId) is not { } digest ? null : All.FirstOrDefault(account => account.GameIdDigests.Exists(kept => IsSame(kept, digest)));

    public Account? FindByDevice(DeviceAccount? device) => device is null ? null : All.FirstOrDefault(account => account.DeviceAccounts.Contains(device));

    public Account? FindByToken(string? token) =>
        string.IsNullOrEmpty(token) || Digest(token) is not { } digest ? null : All.FirstOrDefault(account => account.TokenDigest is { } kept && IsSame(kept, digest));

    public Account Add(PlayerState state, long now)
    {
        do
        {
            state.AccountId = RandomNumberGenerator.GetInt32(1, int.MaxValue);
        }
        while (m_accounts.ContainsKey(state.AccountId));
        var account = new Account { State = state, Created = now };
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
        account.TokenDigest = Digest(token);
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

    /// <summary>Returns when the account is safe on disk. One that was deleted meanwhile stays so.</summary>
    public void Save(Account account)
    {
        if (m_accounts.ContainsKey(account.Id))
        {
            new AccountFile(m_folder, account.Id).Write(account);
        }
    }

    public void Delete(Account account)
    {
        m_accounts.TryRemove(account.Id, out _);
        new AccountFile(m_folder, account.Id).SetAside();
    }

    private static string Digest(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));

    private static bool IsSame(string one, string other) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(one), Encoding.UTF8.GetBytes(other));
}
