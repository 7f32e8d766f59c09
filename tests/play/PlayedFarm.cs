namespace Corvane.Play;

/// <summary>Runs the game in a real window, and saves a picture of each step. While the game is closed, tests can let the farm's time pass.</summary>
/// <remarks><see cref="FarmSteps"/> contains what players often do, such as sowing.</remarks>
sealed class PlayedFarm : IDisposable
{
    /// <summary>A position in the window without buttons, for clicks on screens that react to clicks anywhere.</summary>
    public static readonly (int X, int Y) Anywhere = (60, 500);

    readonly string _journey;
    int _step;

    /// <param name="journey">The prefix of the pictures' file names.</param>
    /// <param name="tutorials">Whether the player sees all tutorials, like a new player. Otherwise only repeating ones, such as those of events.</param>
    public PlayedFarm(string journey, bool tutorials = false)
    {
        _journey = journey;
        try
        {
            WaitForFarm();
            if (!tutorials)
                CompleteTutorials();
        }
        catch
        {
            // A failed constructor returns no object that the test could dispose. The game would then continue to run.
            Dispose();
            throw;
        }
    }

    public PlayedWindow Window { get; } = new("Client");

    /// <summary>Closes the game and starts it again after some time has passed in the game.</summary>
    /// <param name="minutes">The time that passes.</param>
    /// <param name="changes">The name of a file with changes to the stored profile, by module. Null to change nothing.</param>
    public void RestartLater(int minutes, string? changes = null) => Restart(profile =>
    {
        if (changes != null)
            profile.Merge(changes);
        profile.PassTime(minutes);
    });

    /// <inheritdoc cref="PlayedWindow.Crash"/>
    public void Crash()
    {
        Window.Crash();
        WaitForFarm();
    }

    /// <summary>Makes the click or the drag that the tutorial asks for at the moment, if any.</summary>
    public void FollowTutorial()
    {
        var positions = Window.FindPositions(() => Screens.TutorialPath);
        if (positions.Length == 1)
            Window.Click(positions[0]);
        else if (positions.Length > 1)
            Window.Drag(positions);
        // The tutorial needs a moment to react. There is no state to wait for, because not every click leads to the next step.
        Thread.Sleep(500);
    }

    /// <summary>Does what the tutorials ask for until a condition is true inside the game.</summary>
    public void FollowTutorialsUntil(Func<bool> isDone)
    {
        while (!Window.Is(isDone))
            FollowTutorial();
    }

    /// <summary>Saves a picture of the game.</summary>
    /// <param name="at">The name of the step, which becomes part of the file name.</param>
    public void TakePicture(string at)
    {
        // Without a graphics card, the game draws in the lowest quality. Only the frame that is saved here has high quality.
        Window.Run(() => Quality.SetQuality(Quality.QualityLevel.High));
        Window.WaitForFrame();
        Window.Save($"{_journey}-{++_step:00}-{at}");
        Window.Run(() => Quality.SetQuality(Quality.GetDefaultQuality()));
    }

    /// <summary>Clicks <see cref="Anywhere"/> as soon as the open screen accepts clicks.</summary>
    public void ClickAnywhere()
    {
        Window.WaitUntil(() => Screens.TakesClicks);
        Window.Click(Anywhere);
    }

    /// <summary>Closes the open screen with the cross in its corner.</summary>
    public void ClosePanel()
    {
        Window.Click(() => Screens.CloseButton);
        Window.WaitUntil(() => Screens.IsIdle);
    }

    public void Dispose() => Window.Dispose();

    /// <summary>Restarts the game with a profile that has completed all tutorials, and the quests that only play a scenario.</summary>
    void CompleteTutorials()
    {
        string[] tales = Window.Ask(() => string.Join(' ', GameData.All<TaleData>().Select(tale => tale.itemIdAsString))).Split(' ');
        Restart(profile => profile.CompleteTutorials(tales));
    }

    /// <param name="change">Changes the stored profile while the game is closed.</param>
    void Restart(Action<ProfileData> change)
    {
        Window.Restart(dataFolder => StoredProfile.Edit(dataFolder, change));
        WaitForFarm();
    }

    void WaitForFarm()
    {
        Window.WaitFor("The farm is on the screen.");
        Window.WaitUntil(() => Screens.TryCloseNews());
    }
}
