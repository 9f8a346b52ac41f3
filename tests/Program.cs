using System.Diagnostics;

namespace Roadmirth.Tests;

/// What tests start as a process of its own.
static class Program
{
    static int Main(string[] arguments)
    {
        if (arguments is ["earn", var purse]) KillTests.Earn(purse);
        else if (arguments is ["copy", var both]) KillTests.Copy(both);
        else if (arguments is ["drive", var folder]) KilledDriveTests.Drive(folder);
        else return 1;
        return 0;
    }

    /// To be killed: pipes for a debugger would then stay in the system's folder for temporary files.
    public static Process Start(params string[] arguments) =>
        Process.Start(new ProcessStartInfo("dotnet", [typeof(Program).Assembly.Location, .. arguments]) { RedirectStandardOutput = true, Environment = { ["DOTNET_EnableDiagnostics"] = "0" } })!;
}
