/*
 * Builds a large configuration pack in memory by adding generated JSON to the existing content
 * files. MakePack parses the text from MakeText like a content file, then passes all files with
 * the same set of ids to the reader and the writer. The generated sections refer to each other by
 * key, so the names of goods, recipes and factories must match across them.
 */
using System.Globalization;
using System.Text;
using Corvane.Tests;

namespace Corvane.Bench;

/// <summary>The game's content as it could be after some years: with 3,000 more goods and their recipes, and 500 more lots in the town.</summary>
static class LargeContent
{
    const int Factories = 150;
    const int GoodsOfFactory = 20;
    const int Places = 500;

    public static byte[] MakePack()
    {
        var ids = PackIds.Read(PackText.Read(PackFile.From("ids.json", ContentFiles.Ids.Write())));
        PackNode[] files = [.. ContentFiles.Files, PackText.Read(PackFile.From("large.json", MakeText()))];
        PackReader.Read(files, ids);
        return GamePack.Write(files, ids);
    }

    static string MakeText()
    {
        StringBuilder goods = new(), recipes = new(), factories = new(), lots = new();
        for (int factory = 0; factory < Factories; factory++)
        {
            Add(recipes, $"\"factory{factory}\": {{ \"elements\": {{ \"columns\": \"fileId level duration cost rewards\", \"rows\": [");
            for (int i = 0; i < GoodsOfFactory; i++)
            {
                Add(goods, $"[\"goods{factory}_{i}\", \"Goods\", 2, {i + 1}, 5, 20],\n");
                // The first three goods need only wheat, since i - 3 would be negative. Later ones
                // need goods with lower numbers from the same factory, so the recipes form no
                // cycle: goods0_5 costs goods0_4 and goods0_2:2.
                string cost = i < 3 ? "wheat:3" : $"goods{factory}_{i - 1} goods{factory}_{i - 3}:2";
                Add(recipes, $"[{i + 1}, {1 + i}, \"1h\", \"{cost}\", \"goods{factory}_{i}\"],\n");
            }
            Add(recipes, $"] }} }},");
            Add(factories, $"\"factory{factory}\": {{ \"recipes\": \"factory{factory}\", \"unlockCharacter\": \"lisa\", \"perInstanceData\": [{{ \"requiredLevel\": 1 }}] }},\n");
        }
        // Scene ids run down from -10000 to -10499, one for each lot.
        for (int i = 0; i < Places; i++)
            Add(lots, $"[\"place{i}\", {-10000 - i}, \"cityHall\", [1, 0, 1]],\n");
        return $$"""
            {
              "Item": { "columns": "key category cashCost complexity expCount moneyCount", "rows": [{{goods}}] },
              "FactoryRecipes": { {{recipes}} },
              "ProductionBuilding": { {{factories}} },
              "CityBuildingInstance": { "columns": "key sceneId slot position", "rows": [{{lots}}] },
            }
            """;
    }

    /// <summary>
    /// Taking a FormattableString delays the formatting until the culture is given, so negative ids
    /// don't depend on the machine's settings.
    /// </summary>
    static void Add(StringBuilder text, FormattableString part) => text.Append(part.ToString(CultureInfo.InvariantCulture));
}
