using System.Diagnostics;
using System.Globalization;
using LanternTiles;
using LanternTiles.Tests;

// Lets somebody play by chance for some minutes, which are weeks in the game, and names what breaks:
//   dotnet run --project tests/RandomPlayer -- [MINUTES [SEED [LEVEL]]]
// The same seed does the same again. Pictures of what broke lie in the folder named at the end.
Servers.PrepareGames();
var numbers = args.Select(text => double.Parse(text, CultureInfo.InvariantCulture)).ToArray();
var minutes = numbers.ElementAtOrDefault(0) is > 0 and var wanted ? wanted : 5;
var seed = numbers.Length > 1 ? (int)numbers[1] : Random.Shared.Next(1_000_000);

using var player = new RandomPlayer(seed, firstLevel: (int)numbers.ElementAtOrDefault(2));
for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalMinutes < minutes;)
    player.Act();
player.Report();
return player.Faults.Count == 0 ? 0 : 1;
