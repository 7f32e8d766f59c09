using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window as a new player, and does what the tutorials ask for.</summary>
/// <remarks>Has a class of its own, because the tests of a class run one after another.</remarks>
public sealed class FirstTutorialsTests
{
    [Fact]
    public void FirstTutorialsLeadToTheFirstCompletedOrder()
    {
        using var farm = new PlayedFarm("tutorials", tutorials: true);
        for (int i = 0; !farm.Window.Is(() => FirstStartTutorial.Completed && !TutorialSystem.active); i++)
        {
            if (i == 200)
                Assert.Fail($"The tutorials didn't end after 200 steps. {farm.Window.Save("stuck")} shows the screen.");
            if (i % 4 == 0)
                farm.TakePicture($"{i}");
            farm.FollowTutorial();
        }
        Assert.Equal("1", farm.Window.Ask(() => Orderboard.InstanceReadonly.completed));
    }
}
