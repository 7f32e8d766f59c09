using Corvane.Kit;
using Corvane.Modules;
using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Play;

/// <summary>The game in its window, with a picture of every step and a clock that a test moves while the game is closed.</summary>
sealed class PlayedFarm : IDisposable
{
    readonly string _journey;
    int _step;

    /// <param name="journey">Pictures are named after it.</param>
    /// <param name="tutorials">The player is led through the game, as a new one is. Else they know it all.</param>
    public PlayedFarm(string journey, bool tutorials = false)
    {
        _journey = journey;
        try
        {
            WaitForFarm();
            if (!tutorials)
                LeaveSchool();
        }
        catch
        {
            // The game would go on, with nobody to end it.
            Dispose();
            throw;
        }
    }

    public PlayedWindow Window { get; } = new("Client");

    /// <summary>Closes the game and opens it again when that much time has passed.</summary>
    /// <param name="minutes">How much.</param>
    /// <param name="changes">Name of a file with what else is different in the stored profile then, by module.</param>
    public void ComeBack(int minutes, string? changes = null) => ComeBack(profile =>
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

    /// <summary>Does what the tutorial asks for now, if that is something.</summary>
    public void Follow()
    {
        var places = Window.Places(() => Farm.AskedFor);
        if (places.Length == 1)
            Window.Click(places[0]);
        else if (places.Length > 1)
            Window.Drag(places);
        Thread.Sleep(500);
    }

    /// <summary>Takes a picture.</summary>
    public void Look(string at)
    {
        // Without a graphics card the game draws only the least, which pictures needn't.
        Window.Ask(() => Farm.Draw(Quality.QualityLevel.High));
        Window.WaitForFrame();
        Window.Save($"{_journey}-{++_step:00}-{at}");
        Window.Ask(() => Farm.Draw(Quality.GetDefaultQuality()));
    }

    /// <summary>Clicks on a screen that takes clicks anywhere.</summary>
    public void Tap(int x, int y)
    {
        Window.WaitUntil(() => Farm.TakesClicks);
        Window.Click((x, y));
    }

    /// <summary>By the cross on its corner.</summary>
    public void ClosePanel()
    {
        Window.Click(() => Farm.Parts<RoundButton>().FirstOrDefault(button => button.IsCross));
        Window.WaitUntil(() => Farm.IsQuiet);
    }

    /// <summary>Drags wheat out of the panel and over all fields.</summary>
    public void SowWheat()
    {
        Window.Click(() => Farm.Fields.First());
        var wheat = Window.Find(() => Farm.Part<ProductionItemView>());
        Look("seeds");
        Window.Drag([wheat, .. Window.Find(() => Farm.Fields)]);
        Window.WaitUntil(() => Farm.Fields.All(field => !field.Recipes!.IsEmpty) && Farm.IsQuiet);
        Look("sown");
    }

    /// <summary>Hands in all orders that can be, or until a new level is reached.</summary>
    public void Deliver()
    {
        while (Window.Ask(() => Farm.Top is not LevelUpScreen && Orderboard.InstanceReadonly.hasReadyOrder) == bool.TrueString)
        {
            // A panel may have moved the land up.
            var board = Window.Find(() => Farm.OrderBoard);
            if (board.Y < 150)
                Window.Drag((700, 300), (700, 310), (700, 460 - board.Y));
            Window.Click(() => Farm.OrderBoard);
            Window.Click(() => Farm.ReadyOrder);
            Look("orders");
            Window.Click(() => Farm.DeliverButton);
            Look("delivered");
            // A click while the rewards still fly may be lost. They may bring a new level. While a screen closes, none is on top.
            Window.WaitUntil(() => Farm.IsQuiet && !Inventory.InstanceReadonly.AvailableLevelUp || Farm.Top is not (null or OrderBoardScreen or MainScreen));
        }
    }

    /// <summary>The news of a level come by themselves. Its gift is unwrapped and taken.</summary>
    public void CelebrateLevel()
    {
        Window.Find(() => Farm.Top is LevelUpScreen ? Farm.MainButton : null);
        Look("level");
        Window.Click(() => Farm.MainButton);
        Window.Find(() => Farm.MainButton);
        Look("gift");
        Window.Click(() => Farm.MainButton);
        Window.WaitUntil(() => Farm.IsQuiet);
        Look("gift-taken");
    }

    public void Dispose() => Window.Dispose();

    /// <summary>Comes back as somebody who knows the lessons and has heard how the story begins.</summary>
    void LeaveSchool()
    {
        var finished = new BsonDocument(Enum.GetNames<TutorialId>().Skip(1).Select(id => new BsonElement(id, (int)TutorialState.Completed)));
        ComeBack(profile =>
        {
            Edit(profile, nameof(Tutorial), module => module["tutorials"] = finished);
            Edit(profile, nameof(Quests), module => Merge(module, BsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "told.json")))));
            // Tales would begin in the middle of what is tried.
            Edit(profile, nameof(Tales), module => module["completed"] = new BsonArray { "5993751A", "CBBF34C9" });
        });
    }

    void ComeBack(Action<ProfileData> change)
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
        Window.WaitUntil(() => Farm.HasReadNews());
    }
}
