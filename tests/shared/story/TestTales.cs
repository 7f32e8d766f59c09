/*
 * Parses a small JSON text once, when the static fields are first initialized, and gives tests the
 * resulting objects. The constant goes through the same `Read` method that callers can use for a
 * text of their own. `Get` then picks the two tales out of the parsed list by name. Tests in one
 * process share these instances, so a change to one of them is visible to the others.
 */
namespace Corvane.Tests;

/// <summary>Small tales for tests, written in the format of the content files.</summary>
static class TestTales
{
    /// <summary>
    /// The tales refer to the items and chests above them by name, so rename both ends together.
    /// Each tale numbers its `fileId` values from 1, and `parents` uses those numbers: in testFair,
    /// action 4 lists 2 and 3, which both list 1.
    /// </summary>
    const string Content = """
        {
          "SpecialItem": { "testFilm": {}, "testPhoto": {} },
          "FixedChest": { "testAlbum": { "rewards": "cash:1" }, "testBigAlbum": { "rewards": "cash:2" }, "testLastAlbum": { "rewards": "cash:3" } },
          "Tale": {
            // After the first action, the player can do two others. One of them offers a choice, the other one is timed. The last-chance action comes at the end.
            "testFair": {
              "enabled": true, "level": 5, "costItem": "testFilm", "rewardItem": "testPhoto", "orderExpPerItem": 50, "startTaleReward": "testFilm:2",
              "rewards": { "columns": "amount reward", "rows": [[2, "testAlbum"], [5, "testBigAlbum"], [14, "testLastAlbum"]] },
              "elements": [
                { "class": "DefaultTaleAction", "fileId": 1, "description": "a", "icon": "a", "costAmount": 2 },
                {
                  "class": "DefaultTaleAction", "fileId": 2, "parents": [1], "description": "a", "icon": "a", "costAmount": 3, "extraReward": "cash",
                  "choiceEnabled": true, "choiceData": { "cost": "money:5", "rewardAmount": 4, "reward": "cash:2" },
                },
                { "class": "TimepressTaleAction", "fileId": 3, "parents": [1], "description": "a", "icon": "a", "complexity": 20, "taleRewardItemAmount": 5 },
                { "class": "DefaultTaleAction", "fileId": 4, "parents": [2, 3], "description": "a", "icon": "a", "costAmount": 1 },
                { "class": "LastChanceTaleAction", "fileId": 5, "description": "a", "icon": "a", "complexity": 10, "taleRewardItemAmount": 4, "duration": "1h" },
                { "class": "TaleEntity", "fileId": 6, "view": "cow", "spawnType": "ActionActive", "spawnAction": 3, "destroyType": "TaleComplete" },
              ],
            },
            // It has more timed actions than can be available at once.
            "testRush": {
              "enabled": true, "requiredTale": "testFair", "costItem": "testFilm", "rewardItem": "testPhoto", "rewards": [{ "amount": 9, "reward": "testAlbum" }],
              "elements": [
                { "class": "TimepressTaleAction", "fileId": 1, "description": "a", "icon": "a", "complexity": 20, "taleRewardItemAmount": 1 },
                { "class": "TimepressTaleAction", "fileId": 2, "description": "a", "icon": "a", "complexity": 20, "taleRewardItemAmount": 1 },
                { "class": "TimepressTaleAction", "fileId": 3, "description": "a", "icon": "a", "complexity": 20, "taleRewardItemAmount": 1 },
                { "class": "DefaultTaleAction", "fileId": 4, "parents": [3], "description": "a", "icon": "a", "costAmount": 1 },
              ],
            },
          },
        }
        """;

    /// <summary>
    /// Must stay above the tales, because static initializers run in textual order and `Get`
    /// searches this list.
    /// </summary>
    public static readonly IReadOnlyList<GameItemBase> All = Read(Content).Items;

    public static readonly TaleData Fair = Get("testFair"), Rush = Get("testRush");

    /// <summary>
    /// Each call passes a new `PackIds`, so no id object is carried over from an earlier call.
    /// </summary>
    public static PackSet Read(string content) => PackReader.Read([PackText.Read(PackFile.From("tales.json", content))], new PackIds());

    /// <summary>
    /// `Single` throws if no tale or more than one has this name, which makes the type's
    /// initialization fail. Items and chests are filtered out first.
    /// </summary>
    static TaleData Get(string name) => All.OfType<TaleData>().Single(tale => tale.name == name);
}
