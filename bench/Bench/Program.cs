using BenchmarkDotNet.Running;

// dotnet run -c Release --project bench/Bench -- --filter '*Codec*'
BenchmarkSwitcher.FromAssembly(typeof(Bench.CodecBenchmarks).Assembly).Run(args);
