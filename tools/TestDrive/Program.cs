using System.Globalization;
using Roadmirth.Game.Garage;
using Roadmirth.TestDrive;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var report = new Report();
var request = new Request(args is [_, .. var words] ? words : []);
string trailer = request.At(1) ?? "box", where = request.At(2) ?? "";
switch (args.FirstOrDefault())
{
    case "--night":
        ulong first = (ulong)request.Number(0, 1);
        int drives = (int)request.Number(1, 1);
        report.Drive(Enumerable.Range(0, drives), seed => Night.Drive(first + (ulong)seed) is { } fault ? [fault] : []);
        Console.WriteLine($"{drives} drives, {report.Wrong} went wrong");
        break;
    case "--hands":
        report.Drive(Roadmirth.Models.Cabins.Names, truck => HandsCheck.Run(truck, (float)request.Number(0, 60), (int)request.Number(1, 60), (ulong)request.Number(2, 1)) ? [] : [$"{truck}: an arm is not where it belongs"]);
        break;
    case "--keys" when request.At(0) is { } region:
        Novice.Print(region);
        TurnOffs.Print(region);
        Beginner.Print(region);
        break;
    case "--keys":
        Taps.Print();
        Beginner.Print();
        break;
    case "--yards":
        foreach (var record in request.Regions)
            foreach (var (what, all, faults) in YardVisits.Drive(record, trailer, where, request.At(3) ?? "juniper", request.Help)) report.Add(record.Name, all, what, faults);
        break;
    case "--poor":
        foreach (var record in request.Regions)
            foreach (var (what, seconds, faults) in PoorStarts.Drive(record, "box", request.At(1) ?? "", request.At(2) ?? "juniper")
                .Append(PoorStarts.Past(record, "box", request.At(1) ?? "", request.At(2) ?? "juniper")).Concat(request.At(1) == null ? PoorStarts.AtGarages(record) : []))
                report.Add($"{record.Name}: {seconds.Count} of {seconds.Count + faults.Count} {what}, after {seconds.Order().ElementAtOrDefault(seconds.Count / 2):0} s", faults);
        break;
    case "--bays":
        foreach (var record in request.Regions)
            foreach (var help in (ReadOnlySpan<DrivingHelp>)[DrivingHelp.Full, DrivingHelp.ButTurns, DrivingHelp.Light])
            {
                var all = Bays.Drive(record, trailer, help, where, every: (int)request.Number(3, 5)).ToArray();
                float Share(int agains) => 100f * all.Count(one => one.Agains == agains) / all.Length;
                report.Add($"{record.Name}, {help}: {Share(0):0} % parked at once, {Share(1):0} % at the second try, after {all.Select(static one => one.Seconds).Order().ElementAtOrDefault(all.Length / 2):0} s",
                    all.Where(static one => one.Fault != null).Select(static one => $"{one.Start}: {one.Fault}"));
            }
        break;
    case "--backs":
        foreach (var record in request.Regions)
            foreach (bool fetches in (ReadOnlySpan<bool>)[false, true])
            {
                const float soon = 60; // seconds
                var all = BayNovice.Drive(record, trailer, where, fetches).ToArray();
                report.Add($"{record.Name}: {all.Count(static one => one is { Fault: null, Seconds: < soon })} of {all.Length} {(fetches ? "got their trailer" : "parked")} within a minute, half of them after {all.Select(static one => one.Seconds).Order().ElementAtOrDefault(all.Length / 2):0} s and {all.Select(static one => one.Presses).Order().ElementAtOrDefault(all.Length / 2)} presses",
                    all.Where(static one => one.Fault != null || one.Seconds >= soon).Select(static one => $"{one.Start}: {one.Fault ?? "takes long"}, {one.Seconds:0} s, {one.Tries} tries, {one.Presses} presses"));
            }
        break;
    case "--fetch":
        foreach (var record in request.Regions)
        {
            var (all, seconds, faults) = Fetches.Drive(record, trailer, request.Help, where);
            report.Add($"{record.Name}: {all - faults.Count} of {all} got their trailer, after {seconds.Order().ElementAtOrDefault(seconds.Count / 2):0} s", faults);
        }
        break;
    case "--cuts":
        foreach (var record in request.Regions)
            foreach (var to in (ReadOnlySpan<TurnWay>)[TurnWay.Left, TurnWay.Right])
            {
                const float much = 1; // metres
                var cuts = CutCorners.Drive(record, trailer, to);
                report.Add($"{record.Name}, {to}: {cuts.Average(static cut => cut.Over):0.00} m over the middle", cuts.Where(static cut => cut.Over > much).Select(static cut => $"{cut.Over:0.0} m: {cut.Where}"));
            }
        break;
    case "--leave":
        foreach (var record in request.Regions)
        {
            var (_, all, faults) = SetOuts.Drive(record, request.At(1) ?? "juniper", where, help: request.Help);
            report.Add(record.Name, all, "set out", faults);
        }
        break;
    case "--rounds":
        foreach (var record in request.Regions)
        {
            using var drive = new Rounds(record.Id, (ulong)request.Number(2, 1), request.Number(1, 120), request.At(4) ?? "box", request.At(3) ?? "", request.At(5) ?? GivenTruck.Usual);
            drive.Drive();
            Console.WriteLine($"{record.Name}: {drive.Watch}");
            Console.WriteLine($"    {drive.Doings}");
            Console.WriteLine($"    {drive.HeldUp}");
            if (drive.Learner is { } learner) Console.WriteLine($"    {learner}");
            report.Blame(drive.Watch.Faults.Concat(drive.Stands.Faults), "    ");
        }
        break;
    case "--jams":
        foreach (var record in request.Regions)
        {
            var (all, faults) = TownJams.Drive(record, trailer, where);
            report.Add(record.Name, all, "got away", faults);
        }
        break;
    case "--sides":
        foreach (var record in request.Regions)
        {
            var (all, seconds, faults) = WrongSides.Drive(record, trailer, apart: (int)request.Number(3, 400), where, request.Help);
            report.Add($"{record.Name}: {all - faults.Count} of {all} back on their own side, after {seconds.Order().ElementAtOrDefault(seconds.Count / 2):0} s", faults);
        }
        break;
    case "--passes":
        foreach (var record in request.Regions)
        {
            using var drive = new Passes(record, trailer, request.Help);
            drive.Drive((int)request.Number(2, 300), request.At(3) is { } road and not ("light" or "turns") ? road : "");
            report.Add($"{record.Name}: {drive.Seconds.Count} of {drive.All} got past, after {drive.Seconds.Order().ElementAtOrDefault(drive.Seconds.Count / 2):0} s; the others came to a street or an end first", drive.Faults);
        }
        break;
    case "--corners":
        foreach (var record in request.Regions)
            foreach (var help in (ReadOnlySpan<DrivingHelp>)[DrivingHelp.Full, DrivingHelp.ButTurns, DrivingHelp.Light])
            {
                var (all, faults) = Corners.Drive(record, trailer, help, where);
                report.Add($"{record.Name}, {help}", all, "got out", faults);
            }
        break;
    case "--turnabouts":
        foreach (var record in request.Regions)
        {
            var (all, faults) = Turnabouts.Drive(record, trailer, apart: 60, where);
            report.Add(record.Name, all, "got away", faults);
        }
        break;
    case "--strays":
        foreach (var record in request.Regions)
        {
            var (all, faults) = Strays.Drive(record, trailer, apart: 130, where, request.Help);
            report.Add(record.Name, all, "got back onto their way", faults);
        }
        break;
    case "--tows":
        foreach (var record in request.Regions)
        {
            var (all, faults) = Tows.Drive(record, request.At(1), request.Help, where);
            report.Add(record.Name, all, "drove on after a tow", faults);
        }
        break;
    case "--outlook":
        foreach (var record in request.Regions)
        {
            using var drive = new Outlook(record.Id, trailer);
            var (all, faults) = drive.Look(where);
            report.Add($"{record.Name}: {all} places", faults);
            if (request.At(3) != null) report.Blame(drive.Ride((int)request.Number(3, 0)), "    ");
        }
        break;
    case "--survey":
        report.Drive(request.Regions, "driven", (track, region) => [.. Starts.Blocked(track, region), .. Survey.Drive(track, region, trailer, way => way.Name.Contains(where)),
            .. YardWork.Drive(track, region, trailer, spot => spot.Id.Contains(where)), .. Survey.Strays(new Region(region.Record, RegionUse.Seen))]);
        break;
    case "--fuel":
        report.Drive(request.Regions, "fuelled", (track, region) => Fuelling.Drive(track, region, request.At(1) ?? "lowbed"));
        break;
    case "--hairpins":
        report.Drive(request.Regions, "driven", Hairpins.Drive);
        break;
    case "--banks":
        report.Drive(request.Regions, "driven", (track, region) => Banks.Drive(track, region, request.At(1) ?? "log-carrier", apart: 45));
        break;
    case "--life":
        // region, preset, minutes
        PicturePreset[] presets = request.At(1) is { } preset ? [Enum.Parse<PicturePreset>(preset, ignoreCase: true)] : [PicturePreset.Low, PicturePreset.High];
        report.Drive(from layout in request.Layouts from one in presets select (layout, one), drive => LifeDrive.Run(drive.layout, drive.one, request.Number(2, 15)));
        break;
    case "--sites":
        report.Drive(request.Layouts, layout => WorkWatching.Run(layout, request.Number(1, 60)));
        break;
    case "--pets":
        return PetFit.Print(request.All) ? 0 : 1;
    case "--rates" when request.At(0) is { } file:
        Rates.Write(file);
        break;
    case "--plots" when request.At(0) is { } folder:
        Plots.Save(folder);
        break;
    default:
        foreach (var figure in Figures.All())
        {
            string line = $"{figure.What,-52}{figure.Value,9:0.0##} {figure.Unit,-10} {figure.Least} to {figure.Most}";
            if (figure.Holds) Console.WriteLine($"   {line}");
            else report.Blame([line], "!! ");
        }
        break;
}
return report.Wrong == 0 ? 0 : 1;
