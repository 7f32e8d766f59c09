using BenchmarkDotNet.Attributes;

namespace Corvane.Bench;

/// <summary>Measures how long saving a profile of 500 KB delays the server's response to a request.</summary>
/// <remarks><see cref="SaveToDisk"/> also waits until the disk has written the data. The server does this only once per second.</remarks>
[MemoryDiagnoser]
public class StoredProfile
{
    readonly string _folder = Directory.CreateTempSubdirectory("saves").FullName;
    ProfileData _profile = null!;
    ProfileFile _file = null!;

    [GlobalSetup]
    public async Task Start()
    {
        _profile = await GrownProfile.Create(kilobytes: 500);
        _file = new(_folder, "player");
        _file.Write(_profile);
        Console.WriteLine($"// {new FileInfo(_file.Path).Length / 1000} KB in {_folder}");
    }

    [Benchmark]
    public void Save() => _file.Write(_profile);

    [Benchmark(Baseline = true)]
    public void SaveToDisk()
    {
        _file.Write(_profile);
        _file.Flush();
    }

    [GlobalCleanup]
    public void Close() => Directory.Delete(_folder, recursive: true);
}
