using BenchmarkDotNet.Attributes;

namespace Corvane.Bench;

/// <summary>
/// What a save costs between an action and its answer, with a farm of 500 KB. Only one save in a second waits for the
/// disk, and takes as long as <see cref="SaveToDisk"/>.
/// </summary>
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
        _file.Force();
    }

    [GlobalCleanup]
    public void Close() => Directory.Delete(_folder, recursive: true);
}
