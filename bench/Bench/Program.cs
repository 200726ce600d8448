using BenchmarkDotNet.Running;

// dotnet run -c Release --project bench/Bench -- --filter '*Codec*'      or: -- races
if (args is ["races"])
{
    Bench.RaceMeasurement.Run();
}
else
{
    BenchmarkSwitcher.FromAssembly(typeof(Bench.CodecBenchmarks).Assembly).Run(args);
}
