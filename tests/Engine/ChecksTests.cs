using System.Threading.Tasks;
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Roadmirth.Checks;

namespace Roadmirth.Tests;

/// What the compiler refuses, and what it must not refuse.
public sealed class ChecksTests
{
    [Theory]
    [InlineData("RM1", "Thing? truck;")]
    [InlineData("RM1", "Thing? Truck { get; set; }")]
    [InlineData("", "Thing? Truck { get => field.IfAlive; set; }")]
    [InlineData("", "public required Thing Truck { get; init; }")]
    [InlineData("RM2", "List<Thing> trucks = [];")]
    [InlineData("RM2", "Dictionary<string, Thing[]> trucks = [];")]
    [InlineData("", "Group<Thing> trucks = [];")]
    [InlineData("RM3", "async Routine Go(Thing truck) { await NextFrame; truck.Active = true; }")]
    [InlineData("RM3", "async Routine Go(Thing truck) { while (true) { truck.Active = true; await NextFrame; } }")]
    [InlineData("RM3", "void Go(Thing truck, Signal paid) => paid.Listen(this, () => truck.Active = true);")]
    [InlineData("", "async Routine Go(Thing truck) { truck.Active = true; await NextFrame; truck.IfAlive?.Destroy(); }")]
    [InlineData("", "async Routine Go() { await NextFrame; var truck = new Thing(\"Truck\"); truck.Active = true; }")]
    [InlineData("RM4", "async Routine Go() => await Wait.Seconds(1);")]
    [InlineData("", "static async Routine Go() => await Wait.Seconds(1);")]
    [InlineData("RM5", "async void Go() => await Wait.Seconds(1);")]
    [InlineData("RM5", "async System.Threading.Tasks.Task Go() => await Wait.Seconds(1);")]
    [InlineData("RM5", "void Go(Signal paid) => paid.Listen(this, async () => await Seconds(1));")]
    [InlineData("CS0315", "async Routine Go() { await NextFrame; await System.Threading.Tasks.Task.Delay(1); }")]
    public async Task Destroyed_means_missing(string expected, string member)
    {
        var code = "using System; using System.Collections.Generic; using Roadmirth.Engine;\n#nullable enable\nclass Sample : Component { " + member + " }";
        var known = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(path => MetadataReference.CreateFromFile(path));
        var options = new CSharpParseOptions(LanguageVersion.Preview);
        var compiled = CSharpCompilation.Create("sample", [CSharpSyntaxTree.ParseText(code, options)], known, new(OutputKind.DynamicallyLinkedLibrary));
        ImmutableArray<DiagnosticAnalyzer> checks = [new KeptReferences(), new AfterWaits(), new OwnedRoutines(), new AsyncRoutines()];
        var found = (await compiled.WithAnalyzers(checks).GetAllDiagnosticsAsync()).Concat(compiled.Emit(Stream.Null).Diagnostics).Where(one => one.Severity == DiagnosticSeverity.Error);
        Assert.Equal(expected, string.Join(", ", found.Select(one => one.Id).Distinct()));
    }
}
