using Corvane.Tests;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer(typeof(SharedTests))]
[assembly: TestCaseOrderer(typeof(SharedTests))]

namespace Corvane.Tests;

/// <summary>
/// Lets several processes share the tests. Each begins at another place of the list and runs what no other one has taken yet: so they seldom meet in a class,
/// and whoever is through helps the rest. SHARED_TESTS names the folder in which they note what is taken, SHARE their number and how many they are.
/// </summary>
public sealed class SharedTests : ITestCollectionOrderer, ITestCaseOrderer
{
    private static readonly string? s_folder = Environment.GetEnvironmentVariable("SHARED_TESTS");
    private static readonly int[] s_share = [.. (Environment.GetEnvironmentVariable("SHARE") ?? "0/1").Split('/').Select(int.Parse)];

    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> testCollections) where T : notnull, ITestCollection
    {
        int begin = testCollections.Count * s_share[0] / s_share[1];
        IReadOnlyCollection<T> all = DefaultTestCollectionOrderer.Instance.OrderTestCollections(testCollections);
        return [.. all.Skip(begin), .. all.Take(begin)];
    }

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> testCases) where T : notnull, ITestCase =>
        s_folder is null || Take(testCases.First().TestMethod!.UniqueID) ? DefaultTestCaseOrderer.Instance.OrderTestCases(testCases) : [];

    private static bool Take(string test)
    {
        try
        {
            File.Open(Path.Combine(s_folder!, test), FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
