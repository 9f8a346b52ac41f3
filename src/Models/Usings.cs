global using Roadmirth.Engine;
global using static Roadmirth.Engine.Angles;
