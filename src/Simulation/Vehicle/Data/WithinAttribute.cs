namespace Roadmirth.Simulation;

/// Which numbers a data file may give here.
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class WithinAttribute(double least, double most) : Attribute
{
    public double Least => least;
    public double Most => most;
}

/// How many entries a list in a data file may have.
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class CountAttribute(int least, int most) : Attribute
{
    public int Least => least;
    public int Most => most;
}
