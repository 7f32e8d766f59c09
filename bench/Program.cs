using BenchmarkDotNet.Running;

// `dotnet run -c Release --project bench -- --filter '*'` runs them all.
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
