using Corvane.Town;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Shows the characters of the town, each in front of the building in which they live or work.</summary>
public sealed class GameSceneResidents : WorldComponent<GameSceneResidents>
{
    /// <summary>The animations of the residents, with their weights. A random one is chosen each time the resident comes into view.</summary>
    static readonly ScreenOffAnimator.ScreenOffAnimatorSettings Pastimes =
        new(ScreenOffAnimator.OffScreenAlgorithm.Random, new("idle", 5), new("talk", 2), new("greeting", 1), new("rummage", 1));

    /// <summary>How far residents walk from their usual position, in world units. It is short enough to keep neighbours apart.</summary>
    const float MaxWalk = .45f;

    /// <summary>The buildings whose residents exist already.</summary>
    readonly HashSet<SceneId> _homes = [];

    /// <summary>The residents, with their usual positions in front of their buildings.</summary>
    readonly List<(CharacterBehaviour Person, Vector3 Home)> _people = [];

    /// <summary>The time until the next resident does something, in seconds.</summary>
    int _quiet = 4;

    protected override async Task OnLoadScene()
    {
        Own(EventManager.Instance.AddHandler<CitySlotBehaviour.BuildComplete>(_ => SpawnResidents().Forget()));
        PlayerCity.OpenDistrictObserver.ChangedWithoutInvoke += OnDistrictOpened;
        Own(() => PlayerCity.OpenDistrictObserver.RemoveAction(OnDistrictOpened));
        Own(VornSchedule.EachSecond(AnimateResident));
        // Waits for the streets, because the positions of the residents depend on them.
        await GameSceneStreets.GetAsync(this, Scene);
        await SpawnResidents();
    }

    /// <summary>Makes a random visible resident wave, talk or take a few steps. Called every second, but acts only every few seconds.</summary>
    void AnimateResident()
    {
        _quiet--;
        if (_quiet > 0)
            return;
        _quiet = Random.Shared.Next(3, 7);
        var (person, home) = _people.Random(resident => CanAct(resident.Person));
        if (person == null)
            return;
        bool mayWalk = Vector3.Distance(person.Object.WorldPosition, home) < 2 * MaxWalk;
        if (Random.Shared.Next(3) == 0 && mayWalk)
            // RandomRange returns at most half of its parameter, in both directions.
            Walk(person, ResidentPlaces.StepBack(home + new Vector3(MathUtils.RandomRange(2 * MaxWalk), 0, 0))).Forget();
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

    /// <summary>Creates the residents of all buildings that were finished since the last call. Does nothing if the player has just left the scene.</summary>
    Task SpawnResidents()
    {
        if (IsDestroyed)
            return Task.CompletedTask;
        var city = PlayerCity.InstanceReadonly;
        var residents = new List<Task>();
        foreach (var lot in GameData.All<CityBuildingInstanceData>())
        {
            bool isBuilt = lot.DistrictId <= city.lastDistrict && city.slots[lot.sceneId] is { IsBuilt: true };
            if (!isBuilt || !_homes.Add(lot.sceneId))
                continue;
            for (int i = 0; i < lot.characters.Length; i++)
                residents.Add(Spawn(lot.characters[i], ResidentPlaces.Find(lot, i)));
        }
        return Task.WhenAll(residents);
    }

    void OnDistrictOpened() => SpawnResidents().Forget();

    async Task Spawn(CharacterData character, Vector2 position)
    {
        var spawned = await GameSceneMovables.Get(Scene)!.SpawnEntity(character);
        if (spawned is not CharacterBehaviour { IsDestroyed: false } person)
            return;
        person.position = position;
        person.Object.WorldPosition = ResidentPlaces.StepBack(person.Object.WorldPosition);
        person.PlayFadeAnim(fadeOut: false);
        person.Object.Add(new ScreenOffAnimationsSwitcher(Pastimes));
        _people.Add((person, person.Object.WorldPosition));
    }
}
