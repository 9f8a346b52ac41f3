namespace Roadmirth.Tests;

/// What tests start as a process of its own.
static class Program
{
    static int Main(string[] arguments)
    {
        if (arguments is not ["earn", var folder]) return 1;
        KillTests.Earn(folder);
        return 0;
    }
}
