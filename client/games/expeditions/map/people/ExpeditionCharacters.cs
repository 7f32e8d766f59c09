using Corvane.Modules;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Shows the characters who wait for the player on the map. Their positions depend on which nodes have started and ended.</summary>
public sealed class ExpeditionCharacters : WorldComponent<ExpeditionCharacters>
{
    protected override async Task OnLoadScene()
    {
        var movables = (await GameSceneMovables.GetAsync(this, Scene))!;
        var people = ((ExpeditionScene)Scene).SceneData.people.GroupBy(person => person.character, GameItemComparer.Default);
        await Task.WhenAll(people.Select(places => Spawn(movables, (CharacterData)places.Key, [.. places])));
    }

    async Task Spawn(GameSceneMovables movables, CharacterData data, ExpeditionPersonData[] places)
    {
        var character = (await movables.SpawnEntity<CharacterBehaviour>(data))!;
        character.Object.Angles = new(0, 180, 0);
        ExpeditionPersonData? place = null;
        bool isPlaying = false;
        Own(Expeditions.Follow(() =>
        {
            place = Array.FindLast(places, IsThere);
            Show();
        }));
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(change =>
        {
            if (!change.scenario.HasCharacter(data))
                return;
            isPlaying = change.scenario.IsActive;
            Show();
        }));

        void Show()
        {
            character.Object.Active = place != null && !isPlaying;
            if (place != null)
                character.Object.WorldPosition = FieldSpace.ToWorld(place.at);
        }
    }

    static bool IsThere(ExpeditionPersonData place) =>
        (place.from == null || Expeditions.InstanceReadonly.GetNodeState(place.from) != NodeState.NotStarted) && (place.until == null || !Expeditions.InstanceReadonly.IsNodeCompleted(place.until));
}
