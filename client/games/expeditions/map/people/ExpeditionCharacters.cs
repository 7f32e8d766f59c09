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
        await Task.WhenAll(people.Select(group => Spawn(movables, (CharacterData)group.Key, [.. group])));
    }

    async Task Spawn(GameSceneMovables movables, CharacterData data, ExpeditionPersonData[] people)
    {
        var character = (await movables.SpawnEntity<CharacterBehaviour>(data))!;
        character.Object.Angles = new(0, 180, 0);
        ExpeditionPersonData? person = null;
        bool isPlaying = false;
        Own(Expeditions.Follow(() =>
        {
            person = Array.FindLast(people, IsThere);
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
            character.Object.Active = person != null && !isPlaying;
            if (person != null)
                character.Object.WorldPosition = FieldSpace.ToWorld(person.at);
        }
    }

    static bool IsThere(ExpeditionPersonData person) =>
        (person.from == null || Expeditions.InstanceReadonly.GetNodeState(person.from) != NodeState.NotStarted)
        && (person.until == null || !Expeditions.InstanceReadonly.IsNodeCompleted(person.until));
}
