using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>A base class for tests of races. Each test gets its own leaderboard service, which has no events yet.</summary>
public abstract class RaceTestBase : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("race").FullName;

    protected RaceTestBase()
    {
        Leaderboards = new(_folder);
        TestServices.Use<ITLEScheduler>(Leaderboards);
    }

    protected TLESchedulerStub Leaderboards { get; }

    public void Dispose()
    {
        Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
