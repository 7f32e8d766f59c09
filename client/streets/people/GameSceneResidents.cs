using Corvane.Modules;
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
        Own(EventManager.Instance.AddHandler<CitySlotBehaviour.BuildComplete>(OnBuildComplete));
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
        if (--_quiet > 0)
            return;
        _quiet = Random.Shared.Next(3, 7);
        (CharacterBehaviour? Person, Vector3 Home) chosen = default;
        int seen = 0;
        foreach (var (person, home) in _people)
            if (!person.IsDestroyed && !person.IsWalking && person.Object.Get<VisibilityArea>() is { IsVisible: true } && Random.Shared.Next(++seen) == 0)
                chosen = (person, home);
        if (chosen.Person == null)
            return;
        if (Random.Shared.Next(3) == 0 && Vector3.Distance(chosen.Person.Object.WorldPosition, chosen.Home) < 2 * MaxWalk)
            Walk(chosen.Person, StepBack(chosen.Home + new Vector3(MathUtils.RandomRange(2 * MaxWalk), 0, 0))).Forget();
        else
            chosen.Person.PlayOnce(Random.Shared.Next(2) == 0 ? "greeting" : "talk");
    }

    static async Task Walk(CharacterBehaviour person, Vector3 to)
    {
        var from = person.Object.WorldPosition;
        await person.TurnTo(to - from).Ended;
        if (!person.IsDestroyed && await person.MovePath([from, to]))
            person.TurnTo(-Cameras.Instance!.TerrainCamera.Object.Forward);
    }

    /// <summary>Creates the residents of all buildings that were finished since the last call. Does nothing if the player has just left the scene.</summary>
    Task SpawnResidents() => IsDestroyed ? Task.CompletedTask : Task.WhenAll(
        from lot in GameData.All<CityBuildingInstanceData>()
        where lot.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict
            && PlayerCity.InstanceReadonly.slots[lot.sceneId] is { IsBuilt: true }
            && _homes.Add(lot.sceneId)
        from person in lot.characters.Select((character, index) => (character, index))
        select Spawn(person.character, FindPosition(lot, person.index)));

    void OnBuildComplete(CitySlotBehaviour.BuildComplete built) => SpawnResidents().Forget();

    void OnDistrictOpened() => SpawnResidents().Forget();

    /// <summary>Returns the position of a resident: to the right of the door, or to the left if another building is too close.</summary>
    /// <param name="lot">The lot of the building.</param>
    /// <param name="index">The index of the resident in this building.</param>
    static Vector2 FindPosition(CitySlotInstanceData lot, int index)
    {
        var (middle, half) = (lot.position.value, GetHalfWidth(lot));
        float aside = half * .4f + .85f;
        Vector2 right = new(middle.X + aside, middle.Z + half + .3f), left = right with { X = middle.X - aside };
        return (IsFree(right, lot) ? right : left) - new Vector2(index * 1.3f, 0);
    }

    /// <summary>Moves a position away from the street if vehicles or passing people would touch a resident there.</summary>
    static Vector3 StepBack(Vector3 position)
    {
        const float Room = .3f;
        if (CityBuilder.GetBuilder() is not { } streets)
            return position;
        var road = streets.GetCurvePoint(MovableMoveType.Vehicle, position);
        Vector3 kerb = streets.GetPathPosition(MovableMoveType.Pedestrian, road) with { Y = position.Y },
            middle = (road.Offset(0) + streets.Object.WorldPosition) with { Y = position.Y };
        var safe = kerb + Room * Vector3.Normalize(kerb - middle);
        return Vector3.Distance(position, middle) < Vector3.Distance(safe, middle) ? safe : position;
    }

    static float GetHalfWidth(CitySlotInstanceData lot) => (LandData.Instance.lotWidths.FirstOrDefault(entry => entry.lot == lot.sceneId)?.width ?? 2) / 2;

    static bool IsFree(Vector2 spot, CitySlotInstanceData lot) =>
        !CityData.Instance.AllSlots.Any(other =>
            other != lot && Vector2.Distance(spot, new(other.position.value.X, other.position.value.Z)) < GetHalfWidth(other) + .8f);

    async Task Spawn(CharacterData character, Vector2 position)
    {
        if (await GameSceneMovables.Get(Scene)!.SpawnEntity(character) is not CharacterBehaviour { IsDestroyed: false } person)
            return;
        person.position = position;
        person.Object.WorldPosition = StepBack(person.Object.WorldPosition);
        person.PlayFadeAnim(fadeOut: false);
        person.Object.Add(new ScreenOffAnimationsSwitcher(Pastimes));
        _people.Add((person, person.Object.WorldPosition));
    }
}
