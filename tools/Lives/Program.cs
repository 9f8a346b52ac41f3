using System.Globalization;
using Roadmirth.Lives;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
return new Report(args is ["--lives", var count] ? int.Parse(count, CultureInfo.InvariantCulture) : 20).Print();
