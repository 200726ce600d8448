using Corvane.Tests;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCaseOrderer(typeof(SharedTests))]

namespace Corvane.Tests;

/// <summary>Lets several processes share the tests: each runs those that no other one has taken yet. They note that in a folder that SHARED_TESTS names; without it a process runs all.</summary>
public sealed class SharedTests : ITestCaseOrderer
{
    private static readonly string? s_folder = Environment.GetEnvironmentVariable("SHARED_TESTS");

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
