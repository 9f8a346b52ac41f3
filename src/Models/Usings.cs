global using Roadmirth.Engine;
global using static Roadmirth.Models.Angles;
