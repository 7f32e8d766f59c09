/*
 * Builds one well-developed profile and then, for each kind of place where it stores a content id,
 * swaps that id for an unknown one, restarts the game with the result and plays on. Find walks the
 * stored documents of the modules and hands over a readable path together with an action that can
 * repeat the damage on another copy of the document. Each round starts from the same stored bytes,
 * so a failure belongs to one damaged place alone. Failures are gathered and reported together at
 * the end.
 */
using Corvane.Modules;
using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Tests;

/// <summary>Content is changed and dropped while players hold it. Whatever it was, they keep all the rest.</summary>
public class DroppedContentTests
{
    /// <summary>
    /// No item of the content may have this id, or the edited places would still lead to something
    /// real.
    /// </summary>
    const int Unknown = 0x7E57_0001;

    [Fact]
    public async Task NothingThatIsGoneFromTheContentLocksAPlayerOut()
    {
        byte[] stored = await CreateGrownPlayer();
        // TryAdd keeps the first place found for a path, and the ordinal order makes the rounds
        // run in the same order each time.
        var places = new SortedDictionary<string, (string module, Action<BsonDocument> drop)>(StringComparer.Ordinal);
        foreach (var (module, document) in StoredProfile.Read(stored).Data!)
            Find(BsonSerializer.Deserialize<BsonDocument>(document), module, [], (path, drop) => places.TryAdd(path, (module, drop)));
        // Too few places would mean that the search misses the ids and the test proves little. Too
        // many would mean that places of one kind are no longer merged, and each costs a restart
        // and 50 actions.
        Assert.InRange(places.Count, 15, 200);

        var failures = new List<string>();
        foreach (var (path, (module, drop)) in places)
        {
            try
            {
                var mayor = await Mayor.Start(StoredProfile.Edit(stored, drop, module));
                // As after each login.
                if (mayor.Game.Ask(() => Profile.clientProfile.GetModulesThatNeedServerValidation()) is { } changed)
                    await mayor.Game.Ask(new Status.ValidateModules { validateList = changed });
                // The level from CreateGrownPlayer shows that the old profile was really loaded.
                Assert.Equal(40, mayor.Inventory.level);
                await Play(mayor, actions: 50);
            }
            catch (Exception failure)
            {
                failures.Add($"{path}: {failure}");
            }
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
    }

    /// <summary>Something of everything: the barn, the farm, the town, and all that is under way.</summary>
    static async Task<byte[]> CreateGrownPlayer()
    {
        var mayor = await Mayor.Start();
        var player = mayor.Game;
        await player.Play(new TestRequests.GrowUp { level = 40 });
        await player.Give([ItemStack.Money(100_000), .. player.Ask(() => GameData.All<ItemData>().Select(item => ItemStack.Item(item, 1)).ToArray())]);
        player.MoveTo(player.Ask(() => TestEvents.Race.NearestSchedule.startTime));
        foreach (var promo in new PromoData[] { TestEvents.Race, TestEvents.Week, TestEvents.Fair, TestOffers.Sale, TestOffers.Materials, TestOffers.Crates })
            await player.Ask(new Promotions.StartPromo { data = promo });
        player.Wait(Duration.Hours(2));
        await player.Play(new Promotions.CompletePromo { data = TestOffers.Sale });
        await player.Ask(new Status.ValidateModules { validateList = [nameof(Market), nameof(Cargoport), nameof(Hydroplanes), nameof(ArchitectureBureau)] });
        await Play(mayor, actions: 300);
        return player.Stored;
    }

    /// <summary>
    /// The counter is compared before it is lowered: with 2 actions, the condition gives false,
    /// false and then true.
    /// </summary>
    static Task Play(Mayor mayor, int actions) => mayor.PlayUntil(() => actions-- == 0, Duration.Days(2));

    /// <summary>Names each kind of place once: the numbers of buildings and the positions in lists make no difference.</summary>
    static void Find(BsonValue value, string path, object[] way, Action<string, Action<BsonDocument>> found)
    {
        if (value is BsonDocument document)
            foreach (var element in document)
            {
                // An id can also be the key of an element. Here the way leads to the document that
                // holds the key, not to the element's value.
                if (IsItem(element.Name))
                    found($"{path}.<key>", Edit(way, parent => ((BsonDocument)parent).SetElement(Renamed((BsonDocument)parent, element.Name))));
                // Entries "12" and "13" of one document thus share a path with "*", while the way
                // keeps the real key.
                string name = IsItem(element.Name) || int.TryParse(element.Name, out _) ? "*" : element.Name;
                Find(element.Value, $"{path}.{name}", [.. way, element.Name], found);
            }
        else if (value is BsonArray array)
            for (int i = 0; i < array.Count; i++)
                Find(array[i], $"{path}[]", [.. way, i], found);
        else if (value is BsonInt32 { Value: not 0 } id && GameData.Raw<GameItemBase>((ItemId)id.Value) != null)
            found(path, Edit(way[..^1], parent => Set(parent, way[^1], Unknown)));
    }

    static bool IsItem(string name) => name.Length == 8 && GameData.Raw<GameItemBase>(name.ToItemId()) != null;

    /// <summary>
    /// The value must be read before its element is removed. The caller then puts it back under the
    /// unknown key.
    /// </summary>
    static BsonElement Renamed(BsonDocument parent, string name)
    {
        var value = parent[name];
        parent.Remove(name);
        return new(((ItemId)Unknown).ToKeyString(), value);
    }

    /// <summary>
    /// Steps are followed only when the action runs, so it works on whichever copy of the document
    /// it gets. For an id at index 2 of a list, the way ends at the list and Set replaces entry 2.
    /// </summary>
    static Action<BsonDocument> Edit(object[] way, Action<BsonValue> edit) => root =>
    {
        BsonValue value = root;
        foreach (object step in way)
            value = step is int index ? value[index] : value[(string)step];
        edit(value);
    };

    /// <summary>
    /// Find adds an int for a position in a list and a string for a key, so a key such as "12"
    /// isn't mistaken for a position.
    /// </summary>
    static void Set(BsonValue parent, object step, BsonValue value)
    {
        if (step is int index)
            parent[index] = value;
        else
            parent[(string)step] = value;
    }
}
