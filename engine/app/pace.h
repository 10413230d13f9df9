// What the game wants of the program around it, said anew in each frame for as long as it holds.
#pragma once

void KeepGoing();  // others play along: a minimised game goes on, only unseen. A phone stops it all the same
bool MustGoOn();

void KeepSmooth();  // every picture counts; elsewhere 30 a second do where no graphics card draws
bool IsSmooth();
