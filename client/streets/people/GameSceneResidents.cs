using Corvane.Town;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Shows the characters of the town, each in front of the building in which they live or work.</summary>
public sealed class GameSceneResidents : WorldComponent<GameSceneResidents>
{
    /// <summary>The buildings whose residents exist already.</summary>
    readonly HashSet<SceneId> _homes = [];
    readonly ResidentPastimes _pastimes = new();

    protected override async Task OnLoadScene()
    {
        Own(EventManager.Instance.AddHandler<CitySlotBehaviour.BuildComplete>(_ => OnTownGrown()));
        // Follow would also call the method now, before there are any streets.
        PlayerCity.OpenDistrictObserver.ChangedWithoutInvoke += OnTownGrown;
        Own(() => PlayerCity.OpenDistrictObserver.ChangedWithoutInvoke -= OnTownGrown);
        Own(VornSchedule.EachSecond(_pastimes.OnSecond));
        // The positions of the residents depend on the streets.
        await GameSceneStreets.GetAsync(this, Scene);
        await SpawnResidents();
    }

    void OnTownGrown() => SpawnResidents().Forget();

    /// <summary>Creates the residents of all buildings that were finished since the last call. Does nothing if the player has just left the scene.</summary>
    Task SpawnResidents()
    {
        if (IsDestroyed)
            return Task.CompletedTask;
        var city = PlayerCity.InstanceReadonly;
        bool IsBuilt(CityBuildingInstanceData lot) => lot.DistrictId <= city.lastDistrict && city.slots[lot.sceneId] is { IsBuilt: true };
        CityBuildingInstanceData[] added = [.. GameData.All<CityBuildingInstanceData>().Where(lot => !_homes.Contains(lot.sceneId) && IsBuilt(lot))];
        _homes.UnionWith(added.Select(lot => lot.sceneId));
        return Task.WhenAll(added.SelectMany(lot => lot.characters.Select((character, index) => Spawn(character, ResidentPlaces.Find(lot, index)))));
    }

    async Task Spawn(CharacterData character, Vector2 position)
    {
        var spawned = await GameSceneMovables.Get(Scene)!.SpawnEntity(character);
        if (spawned is not CharacterBehaviour { IsDestroyed: false } person)
            return;
        person.position = position;
        person.Object.WorldPosition = ResidentPlaces.StepBack(person.Object.WorldPosition);
        person.PlayFadeAnim(fadeOut: false);
        _pastimes.Add(person);
    }
}

/// <summary>Keeps the residents busy: every few seconds, one of them waves, talks or takes a few steps.</summary>
sealed class ResidentPastimes
{
    /// <summary>The animations of residents who come into view, with the weights for the random choice.</summary>
    static readonly ScreenOffAnimator.ScreenOffAnimatorSettings FirstSight =
        new(ScreenOffAnimator.OffScreenAlgorithm.Random, new("idle", 5), new("talk", 2), new("greeting", 1), new("rummage", 1));

    /// <summary>How far residents walk from their usual position, in world units. It is short enough to keep neighbours apart.</summary>
    const float MaxWalk = .45f;

    readonly List<(CharacterBehaviour Person, Vector3 UsualPosition)> _residents = [];
    int _secondsToNextAct = 4;

    /// <summary>Adds a resident, who must already be at the usual position.</summary>
    public void Add(CharacterBehaviour person)
    {
        person.Object.Add(new ScreenOffAnimationsSwitcher(FirstSight));
        _residents.Add((person, person.Object.WorldPosition));
    }

    /// <summary>Lets a random visible resident do something, if it is time for that. Called every second.</summary>
    public void OnSecond()
    {
        _secondsToNextAct--;
        if (_secondsToNextAct > 0)
            return;
        _secondsToNextAct = Random.Shared.Next(3, 7);
        if (_residents.Random(resident => CanAct(resident.Person)) is not ({ } person, var usualPosition))
            return;
        // A resident can also be somewhere else, like the scooter's rider after a delivery.
        bool mayWalk = Vector3.Distance(person.Object.WorldPosition, usualPosition) < 2 * MaxWalk;
        if (Random.Shared.Next(3) == 0 && mayWalk)
            // RandomRange returns at most half of its parameter, in both directions.
            Walk(person, ResidentPlaces.StepBack(usualPosition + new Vector3(MathUtils.RandomRange(2 * MaxWalk), 0, 0))).Forget();
        else
            person.PlayOnce(Random.Shared.Next(2) == 0 ? "greeting" : "talk");
    }

    static bool CanAct(CharacterBehaviour person) =>
        !person.IsDestroyed && !person.IsWalking && person.Object.Get<VisibilityArea>() is { IsVisible: true };

    static async Task Walk(CharacterBehaviour person, Vector3 to)
    {
        var from = person.Object.WorldPosition;
        await person.TurnTo(to - from).Ended;
        if (person.IsDestroyed)
            return;
        bool hasArrived = await person.MovePath([from, to]);
        if (hasArrived)
            person.TurnTo(-Cameras.Instance!.TerrainCamera.Object.Forward);
    }
}
