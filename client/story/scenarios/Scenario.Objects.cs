using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

// The characters and objects that the steps create, and the people of the town who are hidden meanwhile.
public sealed partial class Scenario
{
    /// <summary>During a scenario, other people within this distance of its characters are hidden. In world units.</summary>
    const float FreeRadius = 1.5f;

    /// <summary>All characters and objects that the steps have created. Some may be destroyed.</summary>
    readonly List<SceneObject> _objects = [];

    /// <summary>Those of them that later steps can use, by the names of their variables.</summary>
    readonly Dictionary<string, SceneObject> _savedObjectsByName = [];

    readonly List<MovableEntityBehaviour> _hidden = [];

    /// <summary>The characters who appear in the scenario. Null until <see cref="HasCharacter"/> needs them.</summary>
    CharacterData[]? _usedCharacters;

    public bool HasCharacter(CharacterData character)
    {
        _usedCharacters ??= [.. Data.Nodes.OfType<IScenarioVarHolder>()
            .SelectMany(node => node.ScenarioVars)
            .OfType<CharacterVar>()
            .Select(variable => variable.value)
            .OfType<CharacterData>()];
        return _usedCharacters.Contains(character);
    }

    public SceneObject? GetObject(SavedScenarioVar saved) => _savedObjectsByName.GetValueOrDefault(saved.name).Alive();

    public T? GetObject<T>(SavedScenarioVar saved) where T : class => GetObject(saved)?.Get<T>();

    /// <summary>Returns the object that an earlier step has saved in the variable, or creates the object that the variable describes.</summary>
    /// <returns>The object. Null if the saved one no longer exists, or if the new one can't be created.</returns>
    public async Task<SceneObject?> GetObject(ScenarioVar variable)
    {
        if (variable.useSaved)
            return _savedObjectsByName.GetValueOrDefault(variable.name).Alive();
        var made = variable switch
        {
            CharacterVar { value: { } character } when !character.view.IsNull() && GameSceneMovables.Get() is { } movables =>
                (await movables.SpawnEntity(character)).Object,
            PrefabVar prefab => await Build(prefab.value.guid),
            _ => null,
        };
        if (made == null)
            return null;
        // The scenario may have ended while the object was loading. Then no step is running any more.
        if (!Steps.Any(step => step.IsActive))
        {
            made.Destroy();
            return null;
        }
        _objects.Add(made);
        if (variable.IsSaved)
            _savedObjectsByName.Add(variable.name, made);
        return made;
    }

    public async Task<T?> GetObject<T>(ScenarioVar variable) where T : class => (await GetObject(variable))?.Get<T>();

    public void DestroyObject(SavedScenarioVar saved)
    {
        if (_savedObjectsByName.Remove(saved.name, out var thing))
            thing.Alive()?.Destroy();
    }

    public void DestroyObject(ScenarioVar variable, SceneObject thing)
    {
        if (variable.IsSaved)
            _savedObjectsByName.Remove(variable.name);
        thing.Alive()?.Destroy();
    }

    /// <summary>Adds an object to the current scene. Returns null if the player leaves the scene in the meantime.</summary>
    static async Task<SceneObject?> Build(string template)
    {
        if (WorldController.Instance?.CurrentScene is not { } scene)
            return null;
        var thing = await App.Assets.BuildAsync(template);
        if (scene.IsDestroyed)
        {
            thing.Destroy();
            return null;
        }
        thing.Rotation = Quaternion.Identity;
        // A model needs an EntityView, which plays its animations.
        return scene.Object.AddChild(thing.GetBelow<ModelParts>() == null ? thing : new EntityView(thing).Object);
    }

    /// <summary>Hides people in the world who appear in the scenario themselves, or who would stand too close to its characters.</summary>
    void HideBystanders()
    {
        if (WorldController.Instance?.CurrentScene is not { } scene)
            return;
        var occupied = Data.Nodes.SelectMany(node => node switch
        {
            SpawnCharacterStepData spawn => spawn.positions,
            MoveCharacterStepData move => move.positions,
            _ => [],
        }).Select(ScenarioStep.ToWorld).ToArray();
        // Include inactive people: they may be hidden only for a moment, and would come back during the scenario.
        foreach (var person in scene.Object.AllBelow<CharacterBehaviour>(inactive: true))
        {
            bool isTooClose = Array.Exists(occupied, position => Vector3.Distance(position, person.Object.WorldPosition) < FreeRadius);
            if (!isTooClose && !HasCharacter(person.data))
                continue;
            person.SetVisible(false);
            _hidden.Add(person);
        }
    }

    /// <summary>Removes all characters and objects of the scenario, and shows the hidden people again.</summary>
    void ClearStage()
    {
        _objects.ForEach(thing => thing.Alive()?.Destroy());
        _hidden.ForEach(person => person.Alive()?.SetVisible(true));
    }
}
