Console.WriteLine("Morvellan");
