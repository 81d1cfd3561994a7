global using Bandwagon.Engine;
global using Steps = System.Collections.Generic.IEnumerator<Bandwagon.Engine.Wait>;
