using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>A single change in a stored profile.</summary>
/// <param name="Name">What changes, without ids and list indices. Changes of the same kind have the same name.</param>
/// <param name="Module">The name of the module whose document changes.</param>
/// <param name="Edit">Changes the document.</param>
sealed record ProfileChange(string Name, string Module, Action<BsonDocument> Edit)
{
    const ItemId DeletedRecord = (ItemId)0x7E57_0001;

    /// <summary>Returns changes after which the profile refers to a deleted record instead of an existing one.</summary>
    public static IEnumerable<ProfileChange> DeleteRecords(byte[] stored)
    {
        foreach (var value in StoredValue.FindAll(stored))
        {
            if (value.IsNamedAfterRecord)
                yield return new($"{value.Path}<key>", value.Module, document => value.Rename(document, DeletedRecord.ToKeyString()));
            if (value.IsRecordId)
                yield return new(value.Path, value.Module, document => value.Replace(document, (int)DeletedRecord));
        }
    }

    /// <summary>Returns changes that replace a document or list within a module by null.</summary>
    public static IEnumerable<ProfileChange> RemoveDocumentsAndLists(byte[] stored) =>
        from value in StoredValue.FindAll(stored)
        where value.IsDocumentOrList
        select new ProfileChange($"{value.Path} is missing", value.Module, document => value.Replace(document, BsonNull.Value));

    /// <summary>Returns changes that set a number of a module to the highest or lowest possible value.</summary>
    public static IEnumerable<ProfileChange> SetExtremeNumbers(byte[] stored)
    {
        var profile = StoredProfile.Read(stored);
        // The member "v" isn't part of the player's data: it is the version in which the document is stored.
        return from module in Corvane.Module.allModules
               where profile[module.name] != null
               from member in module.type.GetProperties()
               where member is { SetMethod: not null, Name: not "v" } && member.PropertyType == typeof(int)
               from number in new[] { int.MaxValue, int.MinValue }
               select new ProfileChange($"{module.name}.{member.Name} is {number}", module.name, document => document[member.Name] = number);
    }
}
