using System.Globalization;

namespace Corvane;

/// <summary>Finds the texts that belong to records. Their keys consist of names, such as <c>Item.wheat</c>, so the records needn't mention them.</summary>
/// <param name="texts">All texts.</param>
/// <param name="check">Whether to remember the keys of missing texts, for instructions on how to add them.</param>
sealed class PackTextKeys(PackTexts texts, bool check)
{
    /// <summary>Gives a text its key, if it has none yet and the content files contain a text with this key.</summary>
    /// <param name="text">The text in the field.</param>
    /// <param name="template">The template from the field's <see cref="KeyGenerationAttribute"/>.</param>
    /// <param name="fieldName">The name of the field.</param>
    /// <param name="target">The object with the field: a record, a component, or a part of one of them.</param>
    /// <param name="owner">The record and component to which the object belongs.</param>
    public void SetKey(Lkey text, string template, string fieldName, object target, PackOwner owner)
    {
        if (text.key != null)
            return;
        string key = template
            .Replace("[type]", PackClasses.NameOf(target.GetType()))
            .Replace("[rootType]", owner.Record.ClassName)
            .Replace("[name]", owner.Record.Name)
            .Replace("[rootName]", owner.Record.Name)
            .Replace("[fieldName]", fieldName)
            .Replace("[fileid]", owner.Component is { } component ? ((int)component.fileId).ToString(CultureInfo.InvariantCulture) : "");
        if (texts.Has(key))
            text.key = key;
        else if (check)
            texts.AddMissing(text, key);
    }

    /// <summary>Adds all texts of a list. Their keys end with the field's name and a number from 0, as in <c>Character.lisa.orderMessages.0</c>.</summary>
    public void AddTexts(List<Lkey> list, string fieldName, PackRecord record)
    {
        for (int i = 0; ; i++)
        {
            string key = string.Create(CultureInfo.InvariantCulture, $"{record.FullName}.{fieldName}.{i}");
            if (!texts.Has(key))
                return;
            list.Add(new Lkey { key = key });
        }
    }
}
