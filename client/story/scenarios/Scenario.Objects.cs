using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

// The characters and objects that the steps create. A step can save its object under a name, so that later steps can use it.
public sealed partial class Scenario
{
    /// <summary>All characters and objects that the steps have created. Some may be destroyed.</summary>
    readonly List<SceneObject> _objects = [];

    readonly Dictionary<string, SceneObject> _savedObjectsByName = [];

    /// <summary>The characters who appear in the scenario. Null until <see cref="HasCharacter"/> needs them.</summary>
    CharacterData[]? _usedCharacters;

    public bool HasCharacter(CharacterData character)
    {
        _usedCharacters ??= [.. Data.Nodes.OfType<IScenarioVarHolder>().SelectMany(node => node.ScenarioVars)
            .OfType<CharacterVar>().Select(variable => variable.value).OfType<CharacterData>()];
        return _usedCharacters.Contains(character);
    }

    /// <summary>Returns the object that an earlier step has saved, or null if it doesn't exist any more.</summary>
    public SceneObject? GetObject(SavedScenarioVar saved) => _savedObjectsByName.GetValueOrDefault(saved.name).Alive();

    public T? GetObject<T>(SavedScenarioVar saved) where T : class => GetObject(saved)?.Get<T>();

    /// <summary>Returns the object on which a step acts: one that an earlier step has saved, or a new one that the variable describes.</summary>
    /// <returns>The object. Null if the saved one no longer exists, or if the new one can't be created.</returns>
    public async Task<SceneObject?> GetObject(ScenarioVar variable)
    {
        if (variable.useSaved)
            return _savedObjectsByName.GetValueOrDefault(variable.name).Alive();
        var made = await Create(variable);
        if (made == null)
            return null;
        // The scenario may have ended while the object was loading. Then no step is running any more.
        if (!Steps.Any(step => step.IsActive))
        {
            made.Destroy();
            return null;
        }
        _objects.Add(made);
        // Each step runs only once. If an earlier one still uses the name, this fails, because the scenario's data are wrong.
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

    /// <summary>Destroys the object that <see cref="GetObject(ScenarioVar)"/> has returned for a variable.</summary>
    public void DestroyObject(ScenarioVar variable, SceneObject thing)
    {
        if (variable.IsSaved)
            _savedObjectsByName.Remove(variable.name);
        thing.Alive()?.Destroy();
    }

    static async Task<SceneObject?> Create(ScenarioVar variable) => variable switch
    {
        CharacterVar { value: { } character } when !character.view.IsNull() && GameSceneMovables.Get() is { } movables =>
            (await movables.SpawnEntity(character)).Object,
        PrefabVar prefab => await Build(prefab.value.guid),
        _ => null,
    };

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

    /// <summary>Destroys everything that the steps have created. Called once, at the end of the scenario.</summary>
    void ClearStage() => _objects.ForEach(thing => thing.Alive()?.Destroy());
}
