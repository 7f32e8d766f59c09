/*
 * Runs a seeded random mix of opening, closing, clicking and unloading, mostly without waiting for
 * one operation to end before the next begins. TakeStep performs one operation and stores the
 * tasks that depend on a screen closing. After the last step, the test returns to the HUD, awaits
 * those tasks, unloads the screens and checks that the HUD still takes a click.
 */
namespace Corvane.Client.Tests;

/// <summary>Takes thousands of random steps that open, close and unload screens. Afterwards, the game must not be blocked.</summary>
public sealed class RandomScreenTests : ScreenTests
{
    const int Steps = 3000;

    static readonly Type[] Types = [typeof(BluePopup), typeof(RedPopup), typeof(WholeScreen), typeof(OpenPanel), typeof(Question)];

    /// <summary>Everything that waits for a screen. It must end when all screens are closed.</summary>
    readonly List<Task> _waiting = [];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void RandomOpeningAndClosingNeverBlocksTheGame(int seed)
    {
        var random = new Random(seed);
        for (int i = 0; i < Steps; i++)
        {
            int step = random.Next(14);
            try
            {
                TakeStep(step, random);
                // Runs zero to three frames, so the next step can arrive in the middle of an
                // opening or closing.
                App.Frames(random.Next(4));
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException($"Step {i} with seed {seed}, case {step}: {failure.Message}", failure);
            }
        }

        Settle();
        App.Await(Screens.PopScreenTo<Hud>());
        Settle();
        CheckStates();
        // This must follow the return to the HUD, because a popup that is still open would keep
        // its task waiting forever.
        App.Await(Task.WhenAll(_waiting));
        foreach (var type in Types)
            App.Await(Screens.TryUnloadScreen(type));
        // Only the scenes of the controller and of the HUD remain.
        Assert.Equal(2, Engine.App.Scenes.Loaded.Count);

        int clicks = Hud.Clicks;
        App.Click(Hud.Middle.Rect);
        Assert.Equal(clicks + 1, Hud.Clicks);
    }

    void TakeStep(int step, Random random)
    {
        switch (step)
        {
            case < 4:
                ScreenController.OpenScreen(ChooseType());
                break;
            case 4:
                _waiting.Add(OpenUntilClosed());
                break;
            // If the HUD is on top, no case matches and the step does nothing, so the HUD itself
            // is never closed here.
            case 5 when !Screens.IsScreen<Hud>():
                Screens.Peek()!.Close();
                break;
            case 6 or 7:
                App.Click(Outside);
                break;
            case 8:
                Screens.TryHandleBack();
                break;
            case 9:
                Screens.PopScreenTo<Hud>().Forget();
                break;
            case 10:
                Screens.TryUnloadScreen(ChooseType()).Forget();
                break;
            case 11:
                Settle();
                CheckStates();
                break;
            case 12:
                _waiting.Add(ScreenController.LeaveFor(OpenUntilClosed));
                break;
            case 13 when Screens.GetScreenNow<BluePopup>() is { } blue:
                _waiting.Add(Screens.Dismiss(blue));
                break;
        }

        // Draws from the same generator as the steps, so an extra call changes everything that a
        // seed replays afterwards.
        Type ChooseType() => Types[random.Next(Types.Length)];
        static Task OpenUntilClosed() => ScreenController.Screen<RedPopup>().Show().WaitForClose();
    }
}
