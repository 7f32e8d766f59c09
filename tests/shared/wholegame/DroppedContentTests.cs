using Corvane.Modules;
using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Tests;

/// <summary>Checks that players can continue with profiles that contain deleted records or impossible values.</summary>
public class DroppedContentTests
{
    const int Unknown = 0x7E57_0001;

    static readonly Timestamp Start = Timestamp.FromDateTime(new(2030, 1, 1));

    [Fact]
    public async Task ProfileWithDeletedContentStaysPlayable()
    {
        var player = await CreateGrownPlayer();
        var changes = new ProfileChanges();
        foreach (var (path, keys, value) in Walk(player.Stored))
        {
            if (keys[^1] is string key && IsItem(key))
                changes.Add($"{path}<key>", keys, parent => Rename((BsonDocument)parent, key));
            if (value is BsonInt32 { Value: not 0 } id && GameData.Raw<GameItemBase>((ItemId)id.Value) != null)
                changes.Add(path, keys, parent => Set(parent, keys[^1], Unknown));
        }
        Assert.InRange(changes.Count, 15, 200);

        await AssertPlayable(player, changes, isPatched: true);
    }

    /// <summary>Damaged or edited profiles can contain values that the game never stores.</summary>
    [Fact]
    public async Task ProfileWithMissingOrExtremeValuesStaysPlayable()
    {
        var player = await CreateGrownPlayer();
        var changes = new ProfileChanges();
        foreach (var (path, keys, value) in Walk(player.Stored).Where(entry => entry.keys.Length > 1 && entry.value is BsonDocument or BsonArray))
            changes.Add($"{path} is missing", keys, parent => Set(parent, keys[^1], BsonNull.Value));
        foreach (var (module, type) in Module.allModules.Where(module => StoredProfile.Read(player.Stored)[module.name] != null))
            foreach (var number in type.GetProperties().Where(member => member is { SetMethod: not null, Name: not "v" } && member.PropertyType == typeof(int)))
                foreach (int wrong in new[] { int.MaxValue, int.MinValue })
                    changes.Add($"{module}.{number.Name} is {wrong}", [module, number.Name], parent => Set(parent, number.Name, wrong));
        Assert.InRange(changes.Count, 100, 500);

        await AssertPlayable(player, changes);
    }

    static async Task AssertPlayable(GamePlayer player, ProfileChanges changes, bool isPatched = false)
    {
        var (stored, now) = (player.Stored, player.Ask(() => Timestamp.Now));
        var failures = new List<string>();
        foreach (var (path, (module, edit)) in changes)
        {
            try
            {
                var simulatedPlayer = await SimulatedPlayer.Start(StoredProfile.Edit(stored, edit, module), now);
                if (isPatched)
                    simulatedPlayer.Game.Ask(() => Patch(module));
                // After each login, the client asks the server to check these modules.
                var changed = simulatedPlayer.Game.Ask(() => Profile.clientProfile.GetModulesThatNeedServerValidation() ?? []);
                changed.AddRange(simulatedPlayer.Game.Ask(() => Module.allModules
                    .Where(entry => Profile.clientProfile.GetModule(entry.type, readOnly: true) is IModuleValidate { NeedValidate: true })
                    .Select(entry => entry.name).ToArray()));
                if (changed.Count > 0)
                    await simulatedPlayer.Game.RunOnServer(new Status.ValidateModules { validateList = changed });
                // Reads all roads, as the client does to draw them.
                simulatedPlayer.Game.Ask(() => Roads.InstanceReadonly.roads.Keys.Count(block => Roads.InstanceReadonly.TryGetRoadLevel(block, 0, out _)));
                if (module != nameof(Inventory))
                    Assert.Equal(40, simulatedPlayer.Inventory.level);
                await Play(simulatedPlayer, actions: 20);
            }
            catch (Exception failure)
            {
                failures.Add($"{path}: {failure}");
            }
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
    }

    /// <summary>Loads a single module into the client again, as after a reconnect, and returns this module.</summary>
    static Module Patch(string module)
    {
        var client = Profile.clientProfile;
        client.ApplyClientPatch(new() { Data = new() { [module] = client.source[module]! } });
        return client.GetModule(module, readOnly: true);
    }

    /// <summary>Creates an advanced player whose profile contains as many kinds of things as possible: items, buildings, events, a season, a tale.</summary>
    static async Task<GamePlayer> CreateGrownPlayer()
    {
        // The date is fixed, because other events run on other days.
        var simulatedPlayer = await SimulatedPlayer.Start(time: Start);
        var player = simulatedPlayer.Game;
        await player.Play(new TestRequests.BuildTown { level = 40 });
        await player.Give([ItemStack.Money(100_000), .. player.Ask(() => GameData.All<ItemData>().Select(item => ItemStack.Item(item, 1)).ToArray())]);
        player.MoveTo(player.Ask(() => TestEvents.Race.NearestSchedule.startTime));
        foreach (var promo in new PromoData[] { TestEvents.Race, TestEvents.Week, TestEvents.Fair, TestOffers.Sale, TestOffers.Materials, TestOffers.Crates })
            await player.RunOnServer(new Promotions.StartPromo { data = promo });
        player.Wait(Duration.Hours(2));
        await player.Play(new Promotions.CompletePromo { data = TestOffers.Sale });
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Market), nameof(Cargoport), nameof(Hydroplanes), nameof(ArchitectureBureau)] });
        await player.Play(new SeasonPass.Start { item = ContentFiles.Get<SeasonPassData>("lanternWalk") });
        await player.Play(new Tales.StartTale { id = TestTales.Fair });
        await Play(simulatedPlayer, actions: 300);
        return player;
    }

    static Task Play(SimulatedPlayer simulatedPlayer, int actions) => simulatedPlayer.PlayUntil(() => actions-- == 0, Duration.Days(2));

    /// <summary>Returns all values in the documents of a profile.</summary>
    /// <returns>
    /// For each value: <c>path</c>, with placeholders for ids and list indices; <c>keys</c>, the module's name and the real keys and indices that lead to the
    /// value; and the value itself.
    /// </returns>
    static IEnumerable<(string path, object[] keys, BsonValue value)> Walk(byte[] stored) =>
        StoredProfile.Read(stored).Data!.SelectMany(module => Walk(BsonSerializer.Deserialize<BsonDocument>(module.Value), module.Key, [module.Key]));

    static IEnumerable<(string path, object[] keys, BsonValue value)> Walk(BsonValue value, string path, object[] keys)
    {
        var elements = value switch
        {
            BsonDocument document => document.Select(element => (
                path: $"{path}.{(IsItem(element.Name) || int.TryParse(element.Name, out _) ? "*" : element.Name)}",
                step: (object)element.Name,
                value: element.Value)),
            BsonArray array => array.Select((element, i) => (path: $"{path}[]", step: (object)i, value: element)),
            _ => [],
        };
        foreach (var element in elements)
        {
            object[] elementKeys = [.. keys, element.step];
            yield return (element.path, elementKeys, element.value);
            foreach (var below in Walk(element.value, element.path, elementKeys))
                yield return below;
        }
    }

    static bool IsItem(string name) => name.Length == 8 && GameData.Raw<GameItemBase>(name.ToItemId()) != null;

    static void Rename(BsonDocument parent, string name)
    {
        var value = parent[name];
        parent.Remove(name);
        parent[((ItemId)Unknown).ToKeyString()] = value;
    }

    static void Set(BsonValue parent, object step, BsonValue value)
    {
        if (step is int index)
            parent[index] = value;
        else
            parent[(string)step] = value;
    }

    /// <summary>The changes to try, by the path of the changed value. Paths have no ids or list indices, so that each kind of value changes once.</summary>
    sealed class ProfileChanges : SortedDictionary<string, (string module, Action<BsonDocument> edit)>
    {
        public ProfileChanges() : base(StringComparer.Ordinal) { }

        /// <param name="path">The path of the value, without ids and list indices.</param>
        /// <param name="keys">The module, and the steps from there to the value.</param>
        /// <param name="edit">Changes the value. Receives the document or array that contains it.</param>
        public void Add(string path, object[] keys, Action<BsonValue> edit) => this.TryAdd(path, ((string)keys[0], document =>
        {
            BsonValue value = document;
            foreach (object step in keys[1..^1])
                value = step is int index ? value[index] : value[(string)step];
            edit(value);
        }
        ));
    }
}
