using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Tests;

/// <summary>A value somewhere in the stored document of a module.</summary>
/// <param name="Module">The name of the module.</param>
/// <param name="Path">The way from the module to the value, with placeholders for ids and list indices. Values of the same kind have the same path.</param>
/// <param name="Keys">The names and list indices that lead from the module's document to the value.</param>
/// <param name="Value">The value.</param>
sealed record StoredValue(string Module, string Path, object[] Keys, BsonValue Value)
{
    public bool IsDocumentOrList => Value is BsonDocument or BsonArray;

    /// <summary>Whether the value is the id of a record.</summary>
    public bool IsRecordId => Value is BsonInt32 { Value: not 0 } id && GameData.Raw<GameItemBase>((ItemId)id.Value) != null;

    /// <summary>Whether the name of the value is the id of a record, as in a table of items.</summary>
    public bool IsNamedAfterRecord => Keys[^1] is string name && IsRecord(name);

    /// <summary>Returns all values in the documents of a stored profile, and all values within them.</summary>
    public static IEnumerable<StoredValue> FindAll(byte[] stored) =>
        StoredProfile.Read(stored).Data!.SelectMany(module =>
            new StoredValue(module.Key, Path: module.Key, Keys: [], BsonSerializer.Deserialize<BsonDocument>(module.Value)).FindBelow());

    /// <summary>Replaces the value in a document of the same structure.</summary>
    public void Replace(BsonDocument document, BsonValue value)
    {
        var parent = FindParent(document);
        if (Keys[^1] is int index)
            parent[index] = value;
        else
            parent[(string)Keys[^1]] = value;
    }

    /// <summary>Gives the value another name in a document of the same structure.</summary>
    public void Rename(BsonDocument document, string newName)
    {
        var parent = FindParent(document).AsBsonDocument;
        string oldName = (string)Keys[^1];
        var value = parent[oldName];
        parent.Remove(oldName);
        parent[newName] = value;
    }

    static bool IsRecord(string name) => name.Length == 8 && GameData.Raw<GameItemBase>(name.ToItemId()) != null;

    BsonValue FindParent(BsonDocument document)
    {
        BsonValue parent = document;
        foreach (object key in Keys[..^1])
            parent = key is int index ? parent[index] : parent[(string)key];
        return parent;
    }

    /// <summary>Returns all values within this one.</summary>
    IEnumerable<StoredValue> FindBelow()
    {
        var children = Value switch
        {
            BsonDocument document => document.Select(element => Child($".{HideId(element.Name)}", element.Name, element.Value)),
            BsonArray array => array.Select((element, index) => Child("[]", index, element)),
            _ => [],
        };
        return children.SelectMany(child => child.FindBelow().Prepend(child));

        StoredValue Child(string path, object key, BsonValue value) => new(Module, Path + path, [.. Keys, key], value);
        static string HideId(string name) => IsRecord(name) || int.TryParse(name, out _) ? "*" : name;
    }
}
