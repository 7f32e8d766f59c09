/*
 * Runs StaticLocalization.LocalizeStaticKeys on sample classes and checks the keys that it writes
 * into their static text fields. The sample classes at the end supply the inputs: a nested class,
 * a key given in code, a prefix attribute, tables and a null table. Their names, namespaces and
 * field names are part of the expected keys, so renaming one breaks a test. The keys stay in the
 * static fields, and the constructor generates them again before each test.
 */
using Corvane;

// The samples are in several namespaces, because the namespace of a class determines how the keys of its texts begin.
namespace Corvane.Tests
{
    public class StaticLocalizationTests
    {
        /// <summary>Generates the keys twice, because repeated calls must not change them.</summary>
        public StaticLocalizationTests()
        {
            Type[] samples = [typeof(Gui.Shop), typeof(Gui.Shop.Row), typeof(TutorialSamples.Steps), typeof(Tips), typeof(Prefixed), typeof(Tables)];
            foreach (var type in samples)
            {
                StaticLocalization.LocalizeStaticKeys(type, null);
                StaticLocalization.LocalizeStaticKeys(type, null);
            }
        }

        [Fact]
        public void TextKeysAreDerivedFromClassAndFieldNames()
        {
            // The namespace chooses the first part: Corvane.Gui gives "UI", TutorialSamples gives
            // "Tutorial" and Corvane.Tests gives "Misc". A nested class adds the name of its outer
            // class, which keeps the two title fields apart.
            Assert.Equal("UI.Shop.title", Gui.Shop.title.key);
            Assert.Equal("UI.Shop.price", Gui.Shop.price.key);
            Assert.Equal("UI.Shop.Row.title", Gui.Shop.Row.title.key);
            Assert.Equal("Tutorial.Steps.first", TutorialSamples.Steps.first.key);
            Assert.Equal("Misc.Tips.text", Tips.text.key);
        }

        [Fact]
        public void CodeCanSetKeysAndPrefixesItself()
        {
            Assert.Equal("given", Gui.Shop.named.key);
            // The prefix of the attribute replaces both the namespace part and the class name;
            // otherwise the key would be "Misc.Prefixed.text".
            Assert.Equal("Ads.text", Prefixed.text.key);
        }

        [Fact]
        public void TablesGetAKeyForEachEntry()
        {
            Assert.Equal("Misc.Tables.byKey.First", Tables.byKey[Key.First]!.key);
            // The list has three entries, so index 2 is the last one.
            Assert.Equal("Misc.Tables.tips.2", Tables.tips[2].key);
            // The sample adds no entry to this table, so the entry for "Rus" comes from generating
            // the keys.
            Assert.Equal("Misc.Tables.languages.Rus", Tables.languages["Rus"]!.key);

            // The table contains no text for this value of the enum, so the name of the value takes its place.
            Assert.Equal("Misc.Tables.byKey.Negative", Tables.byKey[Key.Negative]!.key);
            Assert.Equal("Negative", Tables.byKey[Key.Negative]!.placeholder);
        }

        [Fact]
        public void MissingTableDoesNotAffectLaterFields() => Assert.Equal("Misc.Tables.afterNothing", Tables.afterNothing.key);
    }

    class Tips
    {
        public static readonly Lkey text = "Harvest early";
    }

    [LocalizationPrefix("Ads")]
    class Prefixed
    {
        public static readonly Lkey text = "Watch";
    }

    class Tables
    {
        /// <summary>
        /// Only First gets a text here. The test needs Negative to stay without one.
        /// </summary>
        public static readonly LkeyCollection<Key> byKey = new() { { Key.First, "The first" } };
        public static readonly LkeyList tips = new(3);
        public static readonly LkeyStringCollection languages = new();
        public static readonly LkeyList? nothing = null;
        /// <summary>
        /// This field must stay behind the null table, because the test checks that the null
        /// doesn't end the processing of the class.
        /// </summary>
        public static readonly Lkey afterNothing = "A text behind a table that doesn't exist";
    }
}

namespace Corvane.Gui
{
    class Shop
    {
        public static readonly Lkey title = "Shop";
        /// <summary>
        /// The tuple holds the key first and the placeholder second.
        /// </summary>
        public static readonly Lkey named = ("given", "Named");
        public static readonly Lkey<int> price = "[n] coins";

        public class Row
        {
            public static readonly Lkey title = "Row";
        }
    }
}

namespace TutorialSamples
{
    class Steps
    {
        public static readonly Lkey first = "First";
    }
}
