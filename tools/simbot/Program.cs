using System.Diagnostics;
using System.Globalization;
using Source.Bot;

// simbot DAYS FOLDER: a player who doesn't exist plays so many days. The folder gets the charts and the farm.
if (args is not [var days, var folder] || !int.TryParse(days, CultureInfo.InvariantCulture, out int count) || count < 1)
{
    Console.Error.WriteLine("How many days, and into which folder? For instance: 90 balance");
    return 2;
}

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var watch = Stopwatch.StartNew();
Directory.CreateDirectory(folder);
await Rules.Start(folder);

var config = new CorvaneSimulationTest { maxDuration = Duration.Days(count) };
// The bot went to sleep yesterday: whoever plays on would have to wait for a farm from the future.
var run = config.Create(new SimulationTestProfile(GameTime.realtime - config.maxDuration - Duration.Days(1)));
Promotions_Bot.StartEvent(GameData.All<BlastEventData>().First());
var charts = new ChartRecorder(config.GetCharts());
int shownDay = 0;
while (!run.Timeout)
{
    run.NewSession();
    charts.Add(run);
    int day = (int)run.ProfileDuration.ToTimeSpan.TotalDays;
    if (day >= shownDay + 10)
    {
        shownDay = day;
        Console.WriteLine($"Day {day,3}: level {Inventory.InstanceReadonly.level}, {run.sessionCount} sessions, {watch.Elapsed.TotalSeconds:0} s");
    }
}

charts.Save(folder);
string farm = run.Save(folder);
Console.WriteLine($"Done in {watch.Elapsed.TotalSeconds:0} s. Charts: {Path.Combine(folder, ChartRecorder.Picture)}");
Console.WriteLine($"Builds for developers offer the farm at their start when it lies in the game's folder \"snapshots\": {farm}");
Console.WriteLine("Requests:");
foreach (var (name, sent) in BotModuleExtend.GetRequests().OrderByDescending(entry => entry.Value))
    Console.WriteLine($"{sent,8}  {name}");
Console.WriteLine("Refused:");
foreach (var (reason, times) in run.Refusals.OrderByDescending(entry => entry.Value))
    Console.WriteLine($"{times,8}  {reason}");
return 0;
