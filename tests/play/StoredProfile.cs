using Corvane.Modules;
using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Play;

/// <summary>Changes the profile that the game has stored. The game must be closed in the meantime.</summary>
static class StoredProfile
{
    /// <summary>Reads the only profile in a data folder, changes it and stores it again.</summary>
    public static void Edit(string dataFolder, Action<ProfileData> change)
    {
        var file = new ProfileFile(Directory.GetFiles(dataFolder, "*" + ProfileFile.Extension, SearchOption.AllDirectories).Single());
        var profile = file.Read()!;
        change(profile);
        file.Write(profile);
    }

    /// <summary>Moves the game's clock forward.</summary>
    public static void PassTime(this ProfileData profile, int minutes) =>
        profile.EditModule(nameof(Status), status => status["timeDiff"] = status.GetValue("timeDiff", 0).ToInt32() + minutes * GameTime.MINUTE);

    /// <summary>Changes only those values of the profile that a file of the tests contains, such as <c>town.json</c>.</summary>
    public static void Merge(this ProfileData profile, string fileName)
    {
        foreach (var module in BsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, fileName))))
            profile.EditModule(module.Name, document => Merge(document, module.Value.AsBsonDocument));
    }

    /// <summary>Completes all tutorials, and the quests that only play a scenario, such as those at the beginning of each chapter.</summary>
    /// <param name="tales">The ids of all tales. They count as completed, too, because otherwise one could start in the middle of a test.</param>
    public static void CompleteTutorials(this ProfileData profile, string[] tales)
    {
        var tutorials = Enum.GetNames<TutorialId>().Skip(1).Select(id => new BsonElement(id, (int)TutorialState.Completed));
        profile.EditModule(nameof(Tutorial), module => module["tutorials"] = new BsonDocument(tutorials));
        profile.Merge("completedQuests.json");
        profile.EditModule(nameof(Tales), module => module["completed"] = new BsonArray(tales));
    }

    static void EditModule(this ProfileData profile, string name, Action<BsonDocument> change)
    {
        var module = BsonSerializer.Deserialize<BsonDocument>(profile[name]);
        change(module);
        profile[name] = module.ToBson();
    }

    static void Merge(BsonDocument document, BsonDocument changes)
    {
        foreach (var change in changes)
            if (change.Value is BsonDocument below && document.TryGetValue(change.Name, out var old) && old is BsonDocument inner)
                Merge(inner, below);
            else
                document[change.Name] = change.Value;
    }
}
