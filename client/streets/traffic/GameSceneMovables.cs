using Corvane.Modules;
using Corvane.Network;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>The people of the town, each before the house in which they live or work.</summary>
public sealed class GameSceneMovables : WorldComponent<GameSceneMovables>
{
    /// <summary>Whenever the player comes back, they may be found at something else.</summary>
    static readonly ScreenOffAnimator.ScreenOffAnimatorSettings Pastimes =
        new(ScreenOffAnimator.OffScreenAlgorithm.Random, new("default", 5), new("talk", 2), new("wave", 1));

    protected override Task OnLoadScene() => Task.WhenAll(
        from place in GameData.All<CityBuildingInstanceData>()
        where place.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict && PlayerCity.InstanceReadonly.slots[place.sceneId] is { IsBuilt: true }
        from person in place.characters.Select((character, index) => (character, index))
        select Spawn(person.character, StandBefore(place, person.index)));

    static Vector2 StandBefore(CitySlotInstanceData place, int index)
    {
        var position = place.position.value;
        float half = (LandData.Instance.places.FirstOrDefault(entry => entry.place == place.sceneId)?.width ?? 2) / 2;
        return new(position.X + half * .4f - index * 1.3f, position.Z + half + .5f);
    }

    async Task Spawn(CharacterData character, Vector2 place)
    {
        var model = await App.Assets.LoadAsync<Model>(character.view.guid);
        var person = Object.AddChild(model.Build());
        person.Position = FieldSpace.ToWorld(place);
        person.AddChild(new ContactShadow { Size = new(model.Bounds.Size.X, model.Bounds.Size.Z) });
        FBXAnimationController.AddTo(person);
        person.Add(new ScreenOffAnimationsSwitcher(Pastimes));
    }
}
