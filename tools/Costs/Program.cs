using Roadmirth.Costs;

// What the engine itself costs, without any game: `dotnet run -c Release --project tools/Costs`.
// With "physics" or "runtime" only that half.

if (args is not ["physics"]) RuntimeCosts.Print();
if (args is not ["runtime"]) PhysicsCosts.Print();
