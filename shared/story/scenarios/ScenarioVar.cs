namespace Corvane;

/// <summary>An object on which a step of a scenario acts. The step creates the object, or uses one that an earlier step has saved.</summary>
public abstract class ScenarioVar
{
    /// <summary>Whether to use the object that an earlier step has saved under <see cref="name"/>, instead of creating one.</summary>
    public bool useSaved;

    /// <summary>The name under which the object is saved. If empty, later steps can't use the object.</summary>
    public string name = "";

    public bool IsEmpty => useSaved ? string.IsNullOrWhiteSpace(name) : IsValueEmpty;

    /// <summary>Whether the step creates an object and saves it for later steps.</summary>
    public bool IsSaved => !useSaved && !string.IsNullOrWhiteSpace(name);

    /// <summary>The description of the object in the graph editor.</summary>
    public string? Caption => IsEmpty ? null : useSaved ? SavedScenarioVar.CaptionOf(name) : ValueCaption;

    public abstract AssetReferenceGameObject? AssetRef { get; }
    public abstract bool IsValueEmpty { get; }
    public abstract string? ValueCaption { get; }
}

public abstract class GameItemVar<T> : ScenarioVar where T : GameItem
{
    public T? value;

    public override AssetReferenceGameObject? AssetRef => null;
    public override bool IsValueEmpty => value is null;
    public override string? ValueCaption => value?.caption.ToString();
}

/// <summary>A character on which a step of a scenario acts.</summary>
public class CharacterVar : GameItemVar<CharacterData>
{
    public override AssetReferenceGameObject? AssetRef => value?.view;
}

/// <summary>An object other than a character, such as a boat, on which a step of a scenario acts.</summary>
public class PrefabVar : ScenarioVar
{
    public AssetReferenceGameObject value = new();

    public override AssetReferenceGameObject AssetRef => value;
    public override bool IsValueEmpty => value.IsNull();
    public override string ValueCaption => value.guid;
}

/// <summary>A reference to an object that an earlier step of the scenario has saved.</summary>
public class SavedScenarioVar
{
    public string name = "";

    public bool IsEmpty => string.IsNullOrWhiteSpace(name);

    /// <summary>The description of the object in the graph editor.</summary>
    public string? Caption => IsEmpty ? null : CaptionOf(name);

    internal static string CaptionOf(string name) => $"<color=blue>{name}</color>";
}

/// <summary>Implemented by scenario steps that act on objects or characters.</summary>
public interface IScenarioVarHolder
{
    IEnumerable<ScenarioVar> ScenarioVars { get; }
}
