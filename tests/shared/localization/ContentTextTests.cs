/*
 * Collects the keys of the static texts in the assembly of Locale and looks each one up in each
 * locale of the loaded content. A key with an empty or missing translation is listed as "isoCode:
 * key".
 */
namespace Corvane.Tests;

/// <summary>Checks that the content translates all texts that the code of the shared logic declares.</summary>
public class ContentTextTests
{
    [Fact]
    public void EveryDeclaredTextIsTranslated()
    {
        var keys = new List<string>();
        foreach (var type in typeof(Locale).Assembly.GetTypes().Where(type => !type.ContainsGenericParameters))
            StaticLocalization.LocalizeStaticKeys(type, (key, _, _) =>
            {
                keys.Add(key.key!);
                return false;
            });

        // Without locales the query below would find nothing missing, and the test would pass
        // without a check.
        Assert.NotEmpty(GlobalConfigs.Instance.locales);
        var missing =
            from locale in GlobalConfigs.Instance.locales
            from key in keys
            where string.IsNullOrEmpty(locale.SlowLocalize(key))
            select $"{locale.isoCode}: {key}";
        Assert.Empty(missing);
    }
}
