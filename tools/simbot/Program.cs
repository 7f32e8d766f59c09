/*
 * Simulates several players in parallel, then writes charts, one saved farm and two ranked lists.
 * Rules.Start must finish before the first run, because the runs use the shared logic that it
 * configures. Parallel.For blocks until all runs are done, so the code after it can read the whole
 * array.
 */
using System.Diagnostics;
using System.Globalization;
using Source.Bot;

if (BotOptions.Read(args) is not { } options)
{
    Console.Error.WriteLine(BotOptions.Help);
    return 2;
}

CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
var watch = Stopwatch.StartNew();
Directory.CreateDirectory(options.Folder);
await Rules.Start(options.Folder);

var runs = new BotRun[options.Runs];
int done = 0;
// Each iteration writes only its own array element, so the array needs no lock; the shared counter
// needs Interlocked.
Parallel.For(0, runs.Length, i =>
{
    runs[i] = BotRun.Play(options, i + 1);
    Console.WriteLine($"{Interlocked.Increment(ref done),3} of {runs.Length} players finished: {runs[i].Sessions} sessions, {watch.Elapsed.TotalSeconds:0} s");
});

string[] names = [.. options.CreateConfig().GetCharts().Select(chart => chart.Name)];
new Charts(names, runs, options.Days).Save(options.Folder);
// Takes the upper middle if the count is even: index 2 of 4 runs.
string farm = runs.OrderBy(run => run.At(options.Days, Array.IndexOf(names, "Level"))).ElementAt(runs.Length / 2).Save(options.Folder);
Console.WriteLine($"Done in {watch.Elapsed.TotalSeconds:0} s. Charts: {Path.Combine(options.Folder, Charts.Picture)}");
Console.WriteLine($"Farm of a player with a median level: {farm}");
Console.WriteLine(
    "To play it in a build for developers, copy it into the folder \"snapshots\" of the game's data folder. The game then offers it at its start.");
Console.WriteLine("Performed requests:");
foreach (var (name, sent) in BotModuleExtend.GetRequests().OrderByDescending(entry => entry.Value))
    Console.WriteLine($"{sent,8}  {name}");
Console.WriteLine("Refused requests:");
foreach (var reason in runs.SelectMany(run => run.Refusals).GroupBy(entry => entry.Key, entry => entry.Value).OrderByDescending(reason => reason.Sum()))
    Console.WriteLine($"{reason.Sum(),8}  {reason.Key}");
return 0;
