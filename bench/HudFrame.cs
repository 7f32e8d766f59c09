using BenchmarkDotNet.Attributes;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures how long the main screen takes to show a change of the wallet while a season is running.</summary>
/// <remarks>That time is the difference between the two benchmarks. The limit is 0.5 ms.</remarks>
[Config(typeof(NothingDrawn)), MemoryDiagnoser]
public class HudFrame
{
    RunningGame _game = null!;
    FakeStack? _other;

    TestApp App => _game.App;

    [GlobalSetup]
    public void Open()
    {
        _game = new(draws: true);
        _game.StartWith(new SetLevel());
        App.Advance(5);
        if (!SeasonPass.InstanceReadonly.IsActive)
            throw new InvalidOperationException("There is no season.");
    }

    [GlobalCleanup]
    public void Close() => _game.Dispose();

    [Benchmark(Baseline = true)]
    public void QuietFrame() => App.Frames();

    /// <summary>Draws a frame in which the numbers of coins and diamonds have changed.</summary>
    [Benchmark]
    public void FrameWithAnotherWallet()
    {
        if (_other == null)
            _other = new FakeStack(ItemStack.Money(1), ItemStack.Cash(1)).Fake();
        else
        {
            _other.Dispose();
            _other = null;
        }
        Inventory.InstanceReadonly.NotifyChanges();
        App.Frames();
    }

    sealed class SetLevel : Module<Inventory>.Request
    {
        protected override void Process(Inventory wallet)
        {
            wallet.level = 20;
            foreach (var id in Enum.GetValues<TutorialId>().Skip(1))
                Tutorial.Instance.tutorials[id] = (int)TutorialState.Completed;
        }
    }
}
