using Corvane.Modules;
using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Play;

/// <summary>Runs the game in a real window, and saves a picture of each step. While the game is closed, tests can let the farm's time pass.</summary>
sealed class PlayedFarm : IDisposable
{
    readonly string _journey;
    int _step;

    /// <param name="journey">The prefix of the pictures' file names.</param>
    /// <param name="tutorials">Whether the player sees the tutorials, like a new player. Otherwise all of them are completed.</param>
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
    public void RestartLater(int minutes, string? changes = null) => RestartLater(profile =>
    {
        var modules = changes == null ? [] : BsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, changes)));
        foreach (var module in modules)
            Edit(profile, module.Name, document => Merge(document, module.Value.AsBsonDocument));
        Edit(profile, "Status", status => status["timeDiff"] = status.GetValue("timeDiff", 0).ToInt32() + minutes * GameTime.MINUTE);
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
        Thread.Sleep(500);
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

    /// <summary>Clicks at a position as soon as the open screen accepts clicks. Used for screens that can be clicked anywhere.</summary>
    public void Tap(int x, int y)
    {
        Window.WaitUntil(() => Screens.TakesClicks);
        Window.Click((x, y));
    }

    /// <summary>Closes the open screen with the cross in its corner.</summary>
    public void ClosePanel()
    {
        Window.Click(() => Screens.CloseButton);
        Window.WaitUntil(() => Screens.IsIdle);
    }

    /// <summary>Opens the panel of a field and drags wheat from it over all fields.</summary>
    public void SowWheat()
    {
        Window.Click(() => Farm.Fields.First());
        var wheat = Window.Find(() => Screens.Part<ProductionItemView>());
        TakePicture("seeds");
        Window.Drag([wheat, .. Window.Find(() => Farm.Fields)]);
        Window.WaitUntil(() => Farm.Fields.All(field => !field.Recipes!.IsEmpty) && Screens.IsIdle);
        TakePicture("sown");
    }

    /// <summary>Completes all orders for which the player has the items. Stops when the player reaches a new level.</summary>
    public void Deliver()
    {
        while (Window.Is(() => Screens.Top is not LevelUpScreen && Orderboard.InstanceReadonly.hasReadyOrder))
        {
            // The camera may have moved when a panel opened. If the order board is then too close to the top of the window, the player drags the
            // town down.
            var board = Window.Find(() => Town.OrderBoard);
            if (board.Y < 150)
                Window.Drag((700, 300), (700, 310), (700, 460 - board.Y));
            Window.Click(() => Town.OrderBoard);
            Window.Click(() => Screens.ReadyOrder);
            TakePicture("orders");
            Window.Click(() => Screens.DeliverButton);
            TakePicture("delivered");
            // Waits until clicks are accepted again: on the main screen when all rewards have reached their counters, or on a screen that has
            // opened automatically, such as that of a new level. While a screen is closing, Top is null.
            Window.WaitUntil(() =>
                Screens.IsIdle && !Inventory.InstanceReadonly.AvailableLevelUp || Screens.Top is not (null or OrderBoardScreen or MainScreen));
        }
    }

    /// <summary>Waits for the screen that opens automatically on a new level, and takes the gift.</summary>
    public void CollectLevelReward()
    {
        Window.Find(() => Screens.Top is LevelUpScreen ? Screens.MainButton : null);
        TakePicture("level");
        Window.Click(() => Screens.MainButton);
        Window.Find(() => Screens.MainButton);
        TakePicture("gift");
        Window.Click(() => Screens.MainButton);
        Window.WaitUntil(() => Screens.IsIdle);
        TakePicture("gift-taken");
    }

    public void Dispose() => Window.Dispose();

    /// <summary>Restarts the game with a profile that has completed all tutorials and the beginning of the story.</summary>
    void CompleteTutorials()
    {
        var finished = new BsonDocument(Enum.GetNames<TutorialId>().Skip(1).Select(id => new BsonElement(id, (int)TutorialState.Completed)));
        RestartLater(profile =>
        {
            Edit(profile, nameof(Tutorial), module => module["tutorials"] = finished);
            Edit(profile, nameof(Quests), module =>
                Merge(module, BsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "completedQuests.json")))));
            // All tales count as completed, because otherwise one could start in the middle of the test.
            Edit(profile, nameof(Tales), module => module["completed"] = new BsonArray { "5993751A", "CBBF34C9" });
        });
    }

    void RestartLater(Action<ProfileData> change)
    {
        Window.Restart(data =>
        {
            var file = new ProfileFile(Directory.GetFiles(data, "*" + ProfileFile.Extension, SearchOption.AllDirectories).Single());
            var profile = file.Read()!;
            change(profile);
            file.Write(profile);
        });
        WaitForFarm();
    }

    static void Edit(ProfileData profile, string module, Action<BsonDocument> change)
    {
        var document = BsonSerializer.Deserialize<BsonDocument>(profile[module]);
        change(document);
        profile[module] = document.ToBson();
    }

    static void Merge(BsonDocument document, BsonDocument changes)
    {
        foreach (var change in changes)
            if (change.Value is BsonDocument below && document.TryGetValue(change.Name, out var old) && old is BsonDocument inner)
                Merge(inner, below);
            else
                document[change.Name] = change.Value;
    }

    void WaitForFarm()
    {
        Window.WaitFor("The farm is on the screen.");
        Window.WaitUntil(() => Screens.TryCloseNews());
    }
}
