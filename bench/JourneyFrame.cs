using BenchmarkDotNet.Attributes;
using Corvane.Games;
using Corvane.Gui;
using Corvane.Modules;
using Corvane.World;
using Engine;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures the CPU time of a frame on an expedition, with the camera as far away as possible and many clouds in view. The limit is 1 ms.</summary>
[Config(typeof(NothingDrawn)), MemoryDiagnoser]
public class JourneyFrame
{
    RunningGame _game = null!;

    TestApp App => _game.App;

    [GlobalSetup]
    public void Open()
    {
        _game = new(draws: true);
        _game.StartWith(new SetLevel());
        App.Await(ExpeditionSystem.ActiveExpeditions.Single(journey => journey.Event == null).LoadCurrentLocation());
        App.Advance(5);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Press(Key.Escape);
        WorldController.Instance!.CameraController.SetCameraSize(float.MaxValue);
        App.Advance(12);
        Console.WriteLine($"// {App.LastFrame}");
    }

    [GlobalCleanup]
    public void Close() => _game.Dispose();

    [Benchmark]
    public void Frame() => App.Frames();

    sealed class SetLevel : Module<Inventory>.Request
    {
        protected override void Process(Inventory wallet)
        {
            wallet.level = 16;
            foreach (var id in Enum.GetValues<TutorialId>().Skip(1))
                Tutorial.Instance.tutorials[id] = (int)TutorialState.Completed;
        }
    }
}
