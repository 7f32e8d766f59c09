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
        // A character who waits at several positions, one after another, has a stay for each of them.
        var staysByCharacter = ((ExpeditionScene)Scene).SceneData.people.GroupBy(stay => stay.character, GameItemComparer.Default);
        await Task.WhenAll(staysByCharacter.Select(stays => Spawn(movables, (CharacterData)stays.Key, [.. stays])));
    }

    async Task Spawn(GameSceneMovables movables, CharacterData data, ExpeditionPersonData[] stays)
    {
        var character = (await movables.SpawnEntity<CharacterBehaviour>(data))!;
        character.Object.Angles = new(0, 180, 0); // To the lower left of the screen.
        ExpeditionPersonData? currentStay = null;
        bool isInScenario = false;
        Own(Expeditions.Follow(() =>
        {
            currentStay = Array.FindLast(stays, IsCurrent);
            Show();
        }));
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(change =>
        {
            if (!change.scenario.HasCharacter(data))
                return;
            isInScenario = change.scenario.IsActive;
            Show();
        }));

        void Show()
        {
            character.Object.Active = currentStay != null && !isInScenario;
            if (currentStay != null)
                character.Object.WorldPosition = FieldSpace.ToWorld(currentStay.at);
        }
    }

    static bool IsCurrent(ExpeditionPersonData stay) =>
        (stay.from == null || Expeditions.InstanceReadonly.GetNodeState(stay.from) != NodeState.NotStarted)
        && (stay.until == null || !Expeditions.InstanceReadonly.IsNodeCompleted(stay.until));
}
