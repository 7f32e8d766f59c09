using Corvane.Modules;
using Corvane.Tutorials;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Whoever does what they are shown gets from an empty farm to the first order.</summary>
public sealed class FirstStartTests : IDisposable
{
    readonly StartedGame _game = new(tutorials: true);

    TestApp App => _game.App;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ANewPlayerBakesAndDelivers()
    {
        new Pupil(App).PlayUntil(() => FirstStartTutorial.Completed && !TutorialSystem.active);
        Assert.Equal(1, Orderboard.InstanceReadonly.completed);
    }
}
